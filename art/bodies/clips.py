"""Writes clips from key poses, and controllers from states and ways."""
from .files import element, numbers, write


def save_clip(path, keys, channels, is_loop=False, events=None):
    """`keys` are poses by time; `channels` gives for a pose its values by (joint, member).

    Values that never leave `channels({})`, the rest pose, get no curve."""
    rest = channels({})
    values = {time: channels(pose) for time, pose in sorted(keys.items())}
    curves = []
    for joint, member in rest:
        texts = {time: numbers(pose[joint, member], 3 if member != "rotation" else 0) for time, pose in values.items()}
        if len(set(texts.values())) == 1:
            texts = {0: texts[min(texts)]}
        if len(texts) > 1 or texts[0] != numbers(rest[joint, member], 3 if member != "rotation" else 0):
            curves.append(element("Curve", On=joint, Member=member,
                                  Keys="; ".join(f"{time:g}: {text}" for time, text in texts.items())))
    write(f"{path}.xml", element("AnimationClip", element("Curves", *curves), Length=f"{max(keys):g}",
                                 IsLoop="true" if is_loop else None, Events=events))
    return path


def loop(length, *poses):
    """Poses at equal distances, and the first one again."""
    return {round(length * i / len(poses), 3): pose for i, pose in enumerate(poses + poses[:1])}


def state(name, clip, speed_by=None, *behaviours):
    return element("State", behaviours and element("Behaviours", *behaviours), Name=name, Clip=clip, SpeedBy=speed_by)


def way(start, end, when=None, blend=None, at=None):
    return element("Way", From=start, To=end, When=when, At=at, Blend=blend)


def save_controller(path, parameters, states, ways):
    write(f"{path}.xml",
          element("AnimatorController", element("States", *states), element("Transitions", *ways),
                  Parameters=parameters))
