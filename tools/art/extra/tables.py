"""Joins the features' content files.

Resources/local/text_LANG/*.ini -> OUT/local/text_LANG.ini, lines of a text id, "=" and the text
Resources/local/database/*.xml -> OUT/local/database.local.xml, groups of the same name as one, and the digest of the
pack NAME in place of "${md5.NAME}"

Features share ids, so an id may stand in several files: a row gets the columns of all. Where they disagree, the
file "core" holds, then the first by name, and both places go to OUT/.cache/disagreements, which ./test prints.
Stops when a file is malformed, or when a language lacks a text or one of its place holders.
"""
import glob
import os
import re
import sys
import xml.parsers.expat
from xml.sax.saxutils import quoteattr

from make import ROOT, write

SOURCES = ("Resources/local", "packs/*.md5")
LOCAL = os.path.join(ROOT, "Resources", "local")
errors = []
disagreements = []


def files(folder, ending):
    found = glob.glob(os.path.join(LOCAL, folder, "*" + ending))
    return sorted(found, key=lambda file: (os.path.basename(file) != "core" + ending, file))


def place(file, line):
    return f"{os.path.relpath(file, ROOT)}:{line}"


class FirstHolds:
    """Values by key, and where each stands."""

    def __init__(self):
        self.values, self.places = {}, {}

    def add(self, key, value, where, what):
        self.places.setdefault(key, where)
        if self.values.setdefault(key, value) != value:
            disagreements.append(f"{where}: {what} is overruled by {self.places[key]}")


def join_texts(language):
    texts = FirstHolds()
    for file in files("text_" + language, ".ini"):
        with open(file, encoding="utf-8") as lines:
            for number, line in enumerate(lines, 1):
                key, equals, text = line.rstrip("\r\n").partition("=")
                if not key.strip() or key.startswith("#"):
                    continue
                if not equals or not re.fullmatch(r"[\w.]+( \w+!)?", key):
                    errors.append(f"{place(file, number)}: no line of an id, \"=\" and a text")
                    continue
                texts.add(key, text, place(file, number), f"text {key}")
    return texts


def compare(one, other, language):
    """Both languages have one set of texts, with equal place holders."""
    for key, text in one.values.items():
        if key not in other.values:
            errors.append(f"{one.places[key]}: text_{language} has no \"{key}\"")
        elif set(re.findall(r"\{\d+\}", text)) != set(re.findall(r"\{\d+\}", other.values[key])):
            errors.append(f"{one.places[key]}: other place holders than in {other.places[key]}")


def join_database():
    groups = {}  # name -> id -> the element's name and its columns
    homes = {}  # id -> its first table and place: the game finds a row by its id alone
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
                group[:] = [attributes[1] if attributes else ""]
                groups.setdefault(group[0], {})
            elif len(path) == 3:
                if "id" not in values:
                    errors.append(f"{where}: an item without an id")
                row = values.get("id")
                table, first = homes.setdefault(row, (group[0], where))
                if table != group[0]:
                    disagreements.append(f"{where}: id {row} belongs to another table too, in {first}")
                _, columns = groups[group[0]].setdefault(row, (name, FirstHolds()))
                for column, value in values.items():
                    columns.add(column, value, where, f"\"{column}\" of row {row}")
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
        for element, columns in items.values():
            lines.append(f"<{element} " + " ".join(f"{k}={quoteattr(v)}" for k, v in columns.values.items()) + "/>")
        lines.append("</Group>")
    return "\n".join(lines + ["</database>", ""])


def with_digests(out, text):
    def digest(match):
        with open(os.path.join(out, "packs", match[1] + ".md5"), encoding="ascii") as file:
            return file.read()
    return re.sub(r"\$\{md5\.(\w+)\}", digest, text)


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
        sys.exit("\n".join(errors))
    for language, texts in languages.items():
        write(os.path.join(out, f"local/text_{language}.ini"), "".join(f"{k}={v}\n" for k, v in texts.values.items()))
    write(os.path.join(out, "local/database.local.xml"), with_digests(out, database))
    write(os.path.join(out, ".cache/disagreements"), "".join(line + "\n" for line in disagreements))
