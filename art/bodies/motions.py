"""How students move. Each kind of weapon has a controller with its own stance and attacks.

A pose names turns in degrees, a number for x alone or (x, y, z); the left side is given as if it
were the right. Arms and legs swing forwards with a negative x, and a weapon at 90 goes on from the
forearm. The body stands on its lower foot, `hop` centimetres above the ground, unless `height` says
where the hips are. Feet stay level unless they are named.
"""
from math import cos, pi, radians, sin

from .clips import loop, save_clip, save_controller, state, way
from .files import element
from .student import SIDES, SKELETON

JOINTS = {"hips": "C_Root_Jnt", "spine": "C_Spine01_Jnt", "head": "C_Head01_Jnt", "tail": "C_Tail_Jnt"}
PAIRS = {"arm": "Arm01_Jnt", "elbow": "Arm02_Jnt", "hand": "Weapon_Skt", "leg": "Leg01_Jnt", "knee": "Leg02_Jnt",
         "foot": "Leg03_Jnt", "hair": "Hair_Jnt"}


def channels(pose):
    def turn(name, rest=(0, 0, 0)):
        value = pose.get(name, rest)
        return value if isinstance(value, tuple) else (value, *rest[1:])

    values = {(joint, "rotation"): turn(name) for name, joint in JOINTS.items()}
    reach = 0
    for sign, side in SIDES:
        turns = {name: turn(f"{side.lower()}{name}", turn(name, SKELETON.rest(f"R_{joint}")))
                 for name, joint in PAIRS.items()}
        thigh = turn("hips")[0] + turns["leg"][0]
        shin = thigh + turns["knee"][0]
        reach = max(reach, 18 * cos(radians(thigh)) + 17 * cos(radians(shin)))
        if "foot" not in pose and f"{side.lower()}foot" not in pose:
            turns["foot"] = (-shin, 0, 0)
        for name, (x, y, z) in turns.items():
            values[f"{side}_{PAIRS[name]}", "rotation"] = (x, y * sign, z * sign)
    height = pose.get("height", 11 + reach + pose.get("hop", 0))
    values["C_Root_Jnt", "position"] = (pose.get("right", 0) / 100, height / 100, pose.get("forward", 0) / 100)
    return values


def P(*bases, **turns):
    return {name: value for pose in (*bases, turns) for name, value in pose.items()}


CARRY = P(rarm=(-8, 0, 28), relbow=-42, rhand=(0, 46, 0))
STAND = P(CARRY, head=-9, lelbow=-16, leg=(0, 0, 3))
BRACED = P(lleg=(-30, 0, 7), lknee=34, rleg=(10, 0, 7), rknee=20, head=-14, spine=6)
STRIDE = P(lleg=-58, lknee=52, rleg=34, rknee=14, head=-24, spine=20, forward=14, hair=30, tail=25)
CROUCH = P(leg=(-52, 0, 8), knee=88, spine=24, head=-22)
TUCKED = P(leg=-46, knee=84, foot=20, hair=(0, 0, 35), tail=-20)
KNEEL = P(lleg=-82, lknee=88, rleg=-8, rknee=98, rfoot=10, height=27, spine=26, head=-6)
ARMS_UP = P(arm=(-158, 0, 56), elbow=-10, hand=(88, 0, 0))
GUARD = P(larm=(-38, 0, 26), lelbow=-62)

READY = {
    "Swing": P(BRACED, GUARD, rarm=(-18, 0, 38), relbow=-58, rhand=(14, 50, 0)),
    "Thrust": P(BRACED, spine=(4, -22, 0), head=(-12, 22, 0), rarm=(-32, 22, 16), relbow=-44, rhand=56,
                larm=(24, 0, 62), lelbow=-70),
    "Magic": P(BRACED, GUARD, rarm=(-26, 0, 42), relbow=-52, rhand=(0, 56, 0)),
    "Shoot": P(BRACED, rarm=(-44, 0, 16), relbow=-24, rhand=(0, 40, 0), larm=(-16, 0, 22), lelbow=-70),
}
AIM = P(BRACED, spine=(2, -38, 0), head=(-10, 36, 0), rarm=(-88, 38, 0), relbow=0, rhand=(0, 18, 0), larm=(-84, 66, 0),
        lelbow=-10)
DRAWN = P(AIM, spine=(-6, -48, 0), head=(-6, 46, 0), rarm=(-86, 48, 0), larm=(-70, -10, 10), lelbow=(-20, 0, -95))
LOOSED = P(AIM, forward=-7, spine=(-12, -44, 0), rarm=(-100, 44, 0), larm=(-40, 30, 66), lelbow=-30, hair=-25)


def blow(ready, wind, hit, after=None, length=0.5, contact=0.2):
    """Winds up, lands at `contact`, holds, and comes back."""
    return {0: ready, round(contact * 0.55, 3): wind, contact: hit, round(contact + 0.12, 3): after or hit,
            length: ready}


def chop(ready, **timing):
    wind = P(BRACED, GUARD, spine=(-14, 26, 0), head=(-6, -20, 0), rarm=(-168, 0, 54), relbow=-36, rhand=20)
    hit = P(STRIDE, spine=(26, -26, 0), head=(-28, 20, 0), rarm=(-78, 20, 4), relbow=-4, rhand=66, larm=36)
    return blow(ready, wind, hit, P(hit, rarm=(-58, 14, 4)), **timing)


def sweep(ready, way_round=1, **timing):
    def level(body, arm):
        return P(spine=(10, body, 0), head=(-16, -body * 0.7, 0), rarm=(-84, arm, 0), relbow=-8, rhand=(78, 0, 0),
                 larm=(10, 0, 48))

    wide, across = level(48, 72), level(-48, -34)
    first, last = (wide, across) if way_round > 0 else (across, wide)
    return blow(ready, P(BRACED, first), P(STRIDE, level(-14 * way_round, 6)), P(STRIDE, last), **timing)


def stab(ready, lift=0, reach=22, **timing):
    wind = P(ready, forward=-8, spine=(-4, 16, 0), head=(-8, -14, 0), rarm=(22, 0, 26), relbow=-100, rhand=78)
    hit = P(STRIDE, rleg=-60, rknee=50, lleg=38, lknee=10, forward=reach, spine=(16, -46, 0), head=(-20, 42, 0),
            rarm=(-100 - lift, 40, 0), relbow=0, rhand=88, larm=(30, 0, 76))
    return blow(ready, wind, hit, **timing)


def conjure(ready, side=0, **timing):
    wind = P(BRACED, GUARD, spine=(-12, 28, 0), head=(-6, -22, 0), rarm=(-128, side, 62), relbow=-40, rhand=(30, 20, 0),
             hop=3)
    hit = P(STRIDE, forward=8, spine=(14, -28, 0), head=(-20, 24, 0), rarm=(-98, 28, 2), relbow=0, rhand=42,
            larm=(28, 0, 48))
    return blow(ready, wind, hit, P(hit, rhand=26), **timing)


def shoot(ready, length=0.5, contact=0.2, kick=0):
    return {0: AIM, round(contact * 0.8, 3): DRAWN,
            round(contact + 0.04, 3): P(LOOSED, forward=-7 - kick, hop=kick / 2),
            round(contact + 0.16, 3): AIM, length: ready}


def attacks(kind):
    """Three normal attacks, the heavy one, and the pose of charging."""
    ready, slow = READY[kind], {"length": 0.6, "contact": 0.25}
    coiled = P(BRACED, GUARD, spine=(4, 42, 0), head=(-12, -36, 0), rarm=(-60, 60, 40), relbow=-50, rhand=50)
    return {
        "Swing": (chop(ready), sweep(ready), sweep(ready, -1), sweep(ready, **slow), coiled),
        "Thrust": (stab(ready), stab(ready, 12), sweep(ready), stab(ready, 0, 40, **slow), coiled),
        "Magic": (conjure(ready), conjure(ready, 30), stab(ready, 10, 10), conjure(ready, **slow), P(BRACED, ARMS_UP)),
        "Shoot": (shoot(ready), shoot(ready, kick=2), shoot(ready, kick=4), shoot(ready, kick=12, **slow), DRAWN),
    }[kind]


def run(upper=None, length=0.5, swing=1.0):
    def step(front, back, sign):
        legs = {f"{front}leg": -50 * swing, f"{front}knee": 14, f"{back}leg": 40 * swing, f"{back}knee": 52 * swing,
                f"{back}foot": 10}
        arms = P(spine=(12 * swing, 10 * sign, 0), head=(-20 * swing, -8 * sign, 0), rarm=(30 * sign * swing, 0, 34),
                 relbow=-52,
                 rhand=(10, 52, 0), larm=(-52 * sign * swing, 0, 28), lelbow=-66)
        passing = {f"{front}leg": -6, f"{front}knee": 26, f"{back}leg": -22 * swing, f"{back}knee": 100 * swing,
                   f"{back}foot": 0}
        middle = P(arms, spine=14 * swing, head=-18 * swing, rarm=(0, 0, 32), larm=(0, 0, 26))
        return (P(legs, upper or arms, height=46 + 4 * swing, hair=(22, 0, -4), tail=(4, 14 * sign, 0)),
                P(passing, upper or middle, hair=(30, 0, 20), tail=22))

    return loop(length, *step("r", "l", 1), *step("l", "r", -1))


def breathing(pose, length=1.8, dip=7):
    lower = {f"{side}{name}": shift(pose.get(side + name, pose.get(name, 0)), by) for side in "rl"
             for name, by in (("leg", -dip), ("knee", 2 * dip))}
    return loop(length, pose, P(pose, lower, spine=shift(pose.get("spine", 0), 3), hair=(0, 0, 6), tail=8))


def shift(turn, by):
    return (turn[0] + by, *turn[1:]) if isinstance(turn, tuple) else turn + by


def repeated(first, second, times=3, beat=0.18, stand=STAND):
    """From standing to two poses in turn, and back."""
    keys = {round(0.2 + beat * i, 3): (first, second)[i % 2] for i in range(2 * times)}
    return {0: stand, **keys, round(max(keys) + 0.3, 3): stand}


def spin(turns, pose):
    return P(pose, hips=(0, -360 * turns, 0))


WHIRL = P(arm=(0, 0, 84), rhand=(84, 0, 0), head=-12, lleg=-20, lknee=60, hair=(0, 0, 65), tail=40, hop=4)
LYING = P(hips=-90, height=17, forward=-24, head=(22, 24, 0), arm=(-14, 0, 78), hand=(70, 0, 0), leg=(4, 0, 16),
          foot=10, hair=(0, 0, 30))
ALL_FOURS = P(hips=62, height=26, forward=-14, spine=8, head=-52, arm=(-84, 0, 14), hand=(0, 80, 0), leg=-58, knee=88,
              foot=40)
SIP = P(STAND, head=-30, spine=-8, larm=(-92, 34, 10), lelbow=-66)
WAVE = P(STAND, head=(-12, 0, -8), spine=(0, 0, -6), larm=(-20, 0, 118), lelbow=(0, 0, 30))
CLAP = P(STAND, arm=(-66, 0, 26), rarm=(-66, 0, 26), elbow=-30, relbow=-30, lelbow=-30)
WEEP = P(STAND, head=16, spine=12, larm=(-84, -22, 8), rarm=(-84, -22, 8), lelbow=-72, relbow=-72, rhand=(0, 80, 0))
LAUGH = P(STAND, head=-34, spine=-16, larm=(-14, 0, 40), lelbow=(-30, 0, -70))
ON_GUARD = READY["Swing"]


def dance(sign):
    up, down = ("r", "l") if sign > 0 else ("l", "r")
    return P({f"{up}arm": (-30, 0, 128), f"{down}arm": (16, 0, 40), f"{down}leg": (-30, 0, 16), f"{down}knee": 56},
             right=7 * sign, hop=4,
             hips=(0, 18 * sign, 0), spine=(0, 0, 10 * sign), head=(-12, 0, -14 * sign), elbow=-24, hand=(40, 30, 0),
             hair=(0, 0, 30))


def crawl(sign):
    return P(ALL_FOURS, rarm=(-84 + 20 * sign, 0, 14), larm=(-84 - 20 * sign, 0, 14), rleg=-58 - 18 * sign,
             lleg=-58 + 18 * sign, head=(-52, 0, 6 * sign))


ONCE = {
    "Throw": conjure(ON_GUARD, length=0.6, contact=0.25),
    "Slam": {0: ON_GUARD, 0.08: P(CROUCH, arm=30), 0.22: P(TUCKED, ARMS_UP, height=104, spine=-16),
             0.35: P(CROUCH, arm=(-72, 0, 8), hand=66, spine=38, head=-34, forward=12),
             0.5: P(CROUCH, arm=(-64, 0, 8), hand=60, spine=34, head=-32, forward=12), 0.7: ON_GUARD},
    "Raise": blow(ON_GUARD, P(CROUCH, GUARD, rarm=-30, relbow=-70),
                  P(ARMS_UP, hop=18, head=-28, spine=-10, foot=30, hair=(0, 0, 40)),
                  P(ARMS_UP, hop=10, head=-26, spine=-8), 0.6, 0.25),
    "Spin": {0: ON_GUARD, 0.08: spin(-0.1, P(WHIRL, hop=0)), 0.25: spin(0.45, P(WHIRL, hop=12)), 0.44: spin(1, WHIRL),
             0.6: spin(1, ON_GUARD)},
    "Lunge": stab(ON_GUARD, 14, 26, length=0.6, contact=0.16),
    "Place": blow(ON_GUARD, P(BRACED, CARRY, larm=-120),
                  P(CROUCH, CARRY, spine=44, head=-30, larm=(-72, 0, 6), forward=8), None, 0.6, 0.25),
    "Bash": blow(ON_GUARD, P(ON_GUARD, forward=-10, spine=(0, -34, 0), larm=(10, 0, 30), lelbow=-90),
                 P(STRIDE, CARRY, forward=26, spine=(16, 34, 0), head=(-20, -30, 0), larm=(-66, 30, 6), lelbow=-30),
                 None, 0.6, 0.25),
    "Backhand": sweep(ON_GUARD, -1, length=0.6, contact=0.25),
    "Finisher": chop(ON_GUARD, length=0.6, contact=0.25),
    "Flinch": {0: STAND, 0.06: P(STAND, BRACED, forward=-9, spine=-20, head=-20, rarm=(-40, 0, 56), larm=(-40, 0, 56),
                                 hair=-35), 0.3: STAND},
    "Die": {0: STAND, 0.16: P(ARMS_UP, hips=-28, height=66, forward=-8, head=-20, leg=-24, knee=30, foot=20),
            0.4: P(LYING, leg=(-54, 0, 16)),
            0.52: P(LYING, height=25, leg=(-26, 0, 16), head=(34, 10, 0)), 0.68: LYING, 1: LYING},
    "Rise": {0: ALL_FOURS, 0.2: P(CROUCH, arm=20), 0.38: P(ARMS_UP, hop=20, head=-22, foot=25), 0.55: P(STAND, BRACED),
             0.7: STAND},
    "Landing": {0: P(ARMS_UP, hop=16),
                0.1: P(KNEEL, spine=38, head=-30, rarm=(26, 0, 66), larm=(-54, 0, 12), hair=(0, 0, 40)),
                0.4: P(KNEEL, spine=32, head=-34, rarm=(22, 0, 60), larm=(-48, 0, 12)), 0.7: STAND},
    "Drink": repeated(SIP, P(SIP, head=-38, spine=-12), 2),
    "Eat": repeated(P(SIP, head=-6, spine=2), P(SIP, head=4, spine=4, lelbow=-50), 3, 0.13),
    "Collect": blow(STAND, P(STAND, BRACED), P(CROUCH, CARRY, spine=40, larm=(-62, 0, 8)), None, 0.5, 0.18),
    "Wave": repeated(WAVE, P(WAVE, larm=(-20, 0, 100), lelbow=(0, 0, -14))),
    "Cheer": repeated(P(CROUCH, arm=(-40, 0, 30), elbow=-90, hand=(30, 40, 0)), P(ARMS_UP, TUCKED, height=78, head=-24),
                      3, 0.22),
    "Bow": {0: STAND,
            0.4: P(STAND, spine=48, head=14, larm=(-40, -40, 6), lelbow=-80, rarm=(30, 0, 50), rhand=(70, 0, 0)),
            1: P(STAND, spine=52, head=18, larm=(-40, -40, 6), lelbow=-80, rarm=(34, 0, 54), rhand=(70, 0, 0)),
            1.4: STAND},
    "Clap": repeated(CLAP, P(CLAP, rarm=(-70, -26, 0), larm=(-70, -26, 0), hop=2), 5, 0.12),
    "Laugh": repeated(LAUGH, P(LAUGH, head=-22, spine=-6, hop=4), 5, 0.11),
    "Cry": repeated(P(WEEP, head=(16, 12, 0)), P(WEEP, head=(20, -12, 0), spine=16), 4, 0.2),
}
LOOPS = {
    "Idle": breathing(STAND),
    "Run": run(),
    "Walk": run(length=0.8, swing=0.5),
    "Cast": loop(0.5, P(BRACED, rarm=(-124, 0, 50), rhand=(40, 20, 0), larm=(-84, 0, 22), hair=(0, 0, 15)),
                 P(BRACED, rarm=(-136, 0, 62), rhand=(30, 30, 0), larm=(-92, 0, 34), hop=3, hair=(0, 0, 30))),
    "Whirl": {0.4 * i / 8: spin(i / 8, WHIRL) for i in range(9)},
    "Down": loop(1.4, ALL_FOURS, P(ALL_FOURS, head=-36, spine=14, height=24)),
    "Crawl": loop(0.9, crawl(1), crawl(-1)),
    "Dive": loop(0.5,
                 *(P(hips=(66, 0, 4 * sign), height=60, head=-50, arm=(-14, 0, 100 + 8 * sign), hand=(60, 0, 0),
                     rleg=(10 + 12 * sign, 0, 16),
                     lleg=(10 - 12 * sign, 0, 16), knee=46, foot=20, hair=(30, 0, 55 + 12 * sign), tail=30)
                   for sign in (1, -1))),
    "Search": loop(0.5,
                   *(P(KNEEL, rarm=(-66 + 14 * sign, 0, 14), larm=(-66 - 14 * sign, 0, 10), elbow=-20, rhand=(0, 70, 0),
                       head=(-6, 8 * sign, 0)) for sign in (1, -1))),
    "Dance": loop(0.9, dance(1), P(STAND, CROUCH, spine=8, head=-12), dance(-1), P(STAND, CROUCH, spine=8, head=-12)),
}
STEPS = "0.06: PlayStep; 0.31: PlayStep"
SOUNDS = {"Flinch": "0: PlayAudio(Hit)", "Die": "0: PlayAudio(Die)", "Landing": "0.08: PlayAudio(Landing)",
          "Rise": "0.2: PlayAudio(Resurrection)", "Run": STEPS, **{kind + "ChargeRun": STEPS for kind in READY}}

ACTIONS = {"Heavy": "skill1", "Throw": "skill2", "Slam": "skill3", "Raise": "skill4", "Spin": "skill5",
           "Lunge": "skill6",
           "Place": "skill7", "Bash": "skill8", "Backhand": "skillcontinue1", "Finisher": "skillcontinue2"}
HOLDS = {"Cast": "castingstart", "Charge": "skillloop1", "Whirl": "skillloop2", "Search": "search"}
GESTURES = {"Drink": "drink", "Eat": "eat or useitem", "Collect": "collect", "Wave": "emote1", "Cheer": "emote2",
            "Dance": "emote3",
            "Bow": "emote4", "Clap": "emote5", "Laugh": "emote6", "Cry": "emote7"}
TRIGGERS = ["idle", "attacking", "flinch", "resurrection", "loopend", "dive", "landing", *ACTIONS.values(),
            *HOLDS.values(),
            *" or ".join(GESTURES.values()).split(" or ")]
PARAMETERS = ", ".join([f"bool {name}" for name in ("running", "IsWalkToFront", "onbattle", "down", "dead")]
                       + [f"trigger {name}" for name in TRIGGERS] + ["int attacksequence"]
                       + [f"float {name} = 1" for name in ("attackspeed", "speedMultiplier", "movespeed")])
ATTACKS = ["Attack1", "Attack2", "Attack3"]


def ways():
    """Of several open ways the first is taken."""
    yield way(None, "Die", "dead")
    yield way(None, "Down", "down, !dead, !running", 0.2)
    yield way(None, "Crawl", "down, !dead, running", 0.2)
    yield way("Die, Down, Crawl", "Rise", "!dead, !down")
    yield way(None, "Rise", "resurrection, !dead, !down")
    able = ", !dead, !down"
    yield way(None, "Idle", "idle" + able, 0.2)
    yield way(None, "Dive", "dive" + able, 0.2)
    yield way(None, "Landing", "landing" + able, 0.05)
    for i, name in enumerate(ATTACKS):
        yield way(None, name, f"attacking, attacksequence = {i}{able}", 0.04)
    for name, trigger in ACTIONS.items():
        yield way(None, name, trigger + able, 0.04)
    for name, trigger in HOLDS.items():
        # The first way uses up an end that is left over from earlier.
        yield way(None, name, f"{trigger}, loopend{able}")
        yield way(None, name, trigger + able)
    for name, triggers in GESTURES.items():
        yield way(None, name, " or ".join(trigger + able for trigger in triggers.split(" or ")))
    yield way("Idle, Ready", "Flinch", "flinch", 0.03)
    yield way(", ".join([*HOLDS, "ChargeRun"]), "Idle", "loopend")
    yield way("Charge", "ChargeRun", "running")
    yield way("ChargeRun", "Charge", "!running")
    ending = [*ATTACKS, *ACTIONS, "Rise", "Landing"]
    yield way(", ".join(ending), "Run", "running", at=0.65)
    yield way(", ".join(["Idle", "Ready", "Flinch", "Cast", "Search", "Dive", *GESTURES]), "Run", "running")
    yield way(", ".join([*ending, "Flinch", *(name for name in GESTURES if name in ONCE)]), "Idle")
    yield way("Run", "Idle", "!running")
    yield way("Idle", "Ready", "onbattle", 0.15)
    yield way("Ready", "Idle", "!onbattle", 0.25)


def make():
    def clip(name, keys, is_loop):
        return save_clip(f"Animation/Character/{name}", keys, channels, is_loop, SOUNDS.get(name))

    shared = {name: clip(name, keys, name in LOOPS) for name, keys in (LOOPS | ONCE).items()}
    for kind, ready in READY.items():
        *blows, charge = attacks(kind)
        upper = {name: turn for name, turn in charge.items() if "leg" not in name and "knee" not in name}
        loops = {"Ready": breathing(ready, 0.9), "Charge": breathing(charge, 0.4, 3), "ChargeRun": run(upper)}
        clips = shared | {name: clip(kind + name, keys, name in loops)
                          for name, keys in (loops | dict(zip([*ATTACKS, "Heavy"], blows))).items()}
        speeds = {**dict.fromkeys(ATTACKS, "attackspeed"), **dict.fromkeys(ACTIONS, "speedMultiplier"),
                  **dict.fromkeys(("Run", "ChargeRun"), "movespeed")}
        states = [state(name, path, speeds.get(name), *[element("RandomAttackSequence")] * (name in ATTACKS))
                  for name, path in clips.items()]
        save_controller("Animation/Character" + kind * (kind != "Swing"), PARAMETERS, states, ways())
    # At the choice of a character the chosen one steps forwards and waves, and the other waits behind.
    for name, side in (("Male", 1), ("Female", -1)):
        def placed(keys, start, end):
            def place(time):
                """They pass each other in an arc, and whoever leaves turns round for the way."""
                behind = 1 - start - (end - start) * time / max(keys)
                turn = 180 * (min(time / 0.2, 1) + max(0, (time - 0.8) / 0.2)) if end < start else 0
                return P(right=-79 * behind + side * 45 * sin(pi * behind), forward=-350 * behind, hips=(0, turn, 0))

            return {time: P(pose, place(time)) for time, pose in keys.items()}

        steps = {round(time + 0.5 * i, 3): pose for i in range(2) for time, pose in run(swing=0.7).items()}
        moves = {"Waiting": placed(LOOPS["Idle"], 0, 0), "Coming": placed(steps, 0, 1), "Going": placed(steps, 1, 0)}
        states = [state(move, clip(f"Choice{name}{move}", keys, move == "Waiting")) for move, keys in moves.items()]
        # The girl holds out her hand for the mascot.
        holding = P(STAND, larm=(-30, 72, 30), lelbow=-56, head=(-9, -10, 0))
        idle = shared["Idle"] if side > 0 else clip("ChoiceHolding", breathing(holding), True)
        save_controller(f"Animation/Choice{name}", "bool IsWalkToFront",
                        states + [state("Wave", shared["Wave"]), state("Idle", idle)],
                        [way("Waiting, Going", "Coming", "IsWalkToFront"),
                         way("Coming, Wave, Idle", "Going", "!IsWalkToFront"),
                         way("Coming", "Wave"), way("Wave", "Idle"), way("Going", "Waiting")])
