"""Joins the features' content files.

Resources/local/text_LANG/*.ini -> OUT/local/text_LANG.ini, lines of a text id, "=" and the text
Resources/local/database/*.xml -> OUT/local/database.local.xml, groups of the same name as one, and the digest of the
pack NAME in place of "${md5.NAME}"

Stops when a file is malformed, when an id stands twice, or when a language lacks a text or one of its place holders.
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


def files(folder, ending):
    return sorted(glob.glob(os.path.join(LOCAL, folder, "*" + ending)))


def place(file, line):
    return f"{os.path.relpath(file, ROOT)}:{line}"


def add(found, key, value, where):
    """Keeps a text or a row by its id, with its place."""
    if key in found:
        errors.append(f"{where}: {key} already stands in {found[key][1]}")
    else:
        found[key] = value, where


def join_texts(language):
    texts = {}
    for file in files("text_" + language, ".ini"):
        with open(file, encoding="utf-8") as lines:
            for number, line in enumerate(lines, 1):
                key, equals, text = line.rstrip("\r\n").partition("=")
                if not key.strip() or key.startswith("#"):
                    continue
                if not equals or not re.fullmatch(r"[\w.]+( \w+!)?", key):
                    errors.append(f"{place(file, number)}: no line of an id, \"=\" and a text")
                    continue
                add(texts, key, text, place(file, number))
    return texts


def compare(one, other, language):
    """Both languages have one set of texts, with equal place holders."""
    for key, (text, where) in one.items():
        if key not in other:
            errors.append(f"{where}: text_{language} has no \"{key}\"")
        elif set(re.findall(r"\{\d+\}", text)) != set(re.findall(r"\{\d+\}", other[key][0])):
            errors.append(f"{where}: other place holders than in {other[key][1]}")


def join_database():
    groups = {}  # name -> ids
    rows = {}  # of all groups, as the game finds a row by its id alone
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
                groups.setdefault(group[0], [])
            elif len(path) == 3:
                if "id" in values:
                    columns = " ".join(f"{column}={quoteattr(value)}" for column, value in values.items())
                    add(rows, values["id"], f"<{name} {columns}/>", where)
                    groups[group[0]].append(values["id"])
                else:
                    errors.append(f"{where}: an item without an id")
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
    for name, ids in groups.items():
        lines += [f"<Group id={quoteattr(name)}>", *(rows[row][0] for row in ids), "</Group>"]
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
        lines = (f"{key}={text}\n" for key, (text, _) in texts.items())
        write(os.path.join(out, f"local/text_{language}.ini"), "".join(lines))
    write(os.path.join(out, "local/database.local.xml"), with_digests(out, database))
