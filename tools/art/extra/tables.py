"""Joins the features' content files: tables.py OUT

Resources/local/text_LANG/*.ini -> OUT/local/text_LANG.ini, lines of a text id, "=" and the text
Resources/local/database/*.xml -> OUT/local/database.local.xml, groups of the same name as one

Stops with both places when an id is there twice, or when a language lacks a text or one of its place holders.
"""
import glob
import os
import re
import sys
import xml.parsers.expat
from xml.sax.saxutils import quoteattr

ROOT = os.path.dirname(os.path.dirname(os.path.dirname(os.path.dirname(os.path.abspath(__file__)))))
LOCAL = os.path.join(ROOT, "Resources", "local")
errors = []


def files(folder, ending):
    return sorted(glob.glob(os.path.join(LOCAL, folder, "*" + ending)))


def place(file, line):
    return f"{os.path.relpath(file, ROOT)}:{line}"


class Ids:
    """Remembers where each id stands."""

    def __init__(self):
        self.places = {}

    def add(self, key, where):
        if key in self.places:
            errors.append(f"{where}: \"{key}\" is there already, in {self.places[key]}")
        self.places.setdefault(key, where)


def join_texts(language):
    ids, texts = Ids(), {}
    for file in files("text_" + language, ".ini"):
        with open(file, encoding="utf-8") as lines:
            for number, line in enumerate(lines, 1):
                key, equals, text = line.rstrip("\r\n").partition("=")
                if not key.strip() or key.startswith("#"):
                    continue
                if not equals or not re.fullmatch(r"[\w.]+", key):
                    errors.append(f"{place(file, number)}: no line of an id, \"=\" and a text")
                    continue
                ids.add(key, place(file, number))
                texts[key] = text
    return ids.places, texts


def compare(one, other, language):
    """The same texts in both languages, with the same place holders."""
    places, texts = one
    for key, text in texts.items():
        if key not in other[1]:
            errors.append(f"{places[key]}: text_{language} has no \"{key}\"")
        elif set(re.findall(r"\{\d+\}", text)) != set(re.findall(r"\{\d+\}", other[1][key])):
            errors.append(f"{places[key]}: other place holders than in {other[0][key]}")


def join_database():
    ids, groups = Ids(), {}
    for file in files("database", ".xml"):
        parser = xml.parsers.expat.ParserCreate()
        parser.ordered_attributes = True
        path, group = [], []

        def start(name, attributes, parser=parser, path=path, group=group, file=file):
            where = place(file, parser.CurrentLineNumber)
            path.append(name)
            values = dict(zip(attributes[::2], attributes[1::2]))
            if len(path) == 2:
                if name != "Group" or not attributes:
                    errors.append(f"{where}: a named \"Group\" was expected")
                group[:] = [groups.setdefault(attributes[1] if attributes else "", [])]
            elif len(path) == 3:
                if "id" not in values:
                    errors.append(f"{where}: an item without an id")
                ids.add(values.get("id"), where)
                group[0].append((name, values))
            elif len(path) > 3:
                errors.append(f"{where}: an element within an item")

        parser.StartElementHandler = start
        parser.EndElementHandler = lambda name, path=path: path.pop()
        try:
            with open(file, "rb") as data:
                parser.ParseFile(data)
        except xml.parsers.expat.ExpatError as error:
            errors.append(f"{place(file, error.lineno)}: {error}")
    lines = ['<?xml version="1.0" encoding="utf-8"?>', "<database>"]
    for name, items in groups.items():
        lines.append(f"<Group id={quoteattr(name)}>")
        for element, values in items:
            lines.append(f"<{element} " + " ".join(f"{k}={quoteattr(v)}" for k, v in values.items()) + "/>")
        lines.append("</Group>")
    return "\n".join(lines + ["</database>", ""])


def write(out, name, content):
    path = os.path.join(out, "local", name)
    os.makedirs(os.path.dirname(path), exist_ok=True)
    with open(path + ".new", "w", encoding="utf-8", newline="\n") as file:
        file.write(content)
    os.replace(path + ".new", path)


def main(out):
    languages = {os.path.basename(f)[len("text_"):]: None for f in sorted(glob.glob(os.path.join(LOCAL, "text_*")))}
    for language in languages:
        languages[language] = join_texts(language)
    for language, texts in languages.items():
        if language != "en":
            compare(languages["en"], texts, language)
            compare(texts, languages["en"], "en")
    database = join_database()
    if errors:
        print("\n".join(errors), file=sys.stderr)
        return 1
    for language, (_, texts) in languages.items():
        write(out, f"text_{language}.ini", "".join(f"{k}={v}\n" for k, v in texts.items()))
    write(out, "database.local.xml", database)
    return 0


if __name__ == "__main__":
    sys.exit(main(sys.argv[1]))
