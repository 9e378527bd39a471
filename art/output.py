"""What the generators write below content/. Every text says which of them made it; --check only compares."""
import subprocess
import sys
from pathlib import Path

CONTENT = Path(__file__).resolve().parent.parent / "content"
NOTE = f"Made by art/{Path(sys.argv[0]).name}."
IS_CHECK = "--check" in sys.argv

made, stale = set(), []


def write(path, text):
    file = CONTENT / path
    note = f"<!-- {NOTE} -->" if file.suffix == ".xml" else f"# {NOTE}"
    text = f"{note}\n{text.rstrip()}\n"
    made.add(file)
    if file.exists() and file.read_text() == text:
        return
    if IS_CHECK:
        stale.append(file)
        return
    file.parent.mkdir(parents=True, exist_ok=True)
    file.write_text(text)


def paint(drawing, picture, *options):
    if IS_CHECK:
        return
    file = CONTENT / picture
    file.parent.mkdir(parents=True, exist_ok=True)
    subprocess.run(["rsvg-convert", *options, "-o", file], input=drawing.encode(), check=True)


def finish():
    """Removes what an earlier run has made and this one has not."""
    for kind in "xml", "obj":
        for file in CONTENT.rglob(f"*.{kind}"):
            with file.open() as lines:
                if NOTE in next(lines, "") and file not in made:
                    stale.append(file)
                    if not IS_CHECK:
                        file.unlink()
    if IS_CHECK and stale:
        names = "\n  ".join(str(file.relative_to(CONTENT.parent)) for file in stale)
        sys.exit(f"{Path(sys.argv[0]).name} makes these differently:\n  {names}\nPlease run art/make.")
