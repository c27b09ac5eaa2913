/*
 * Checks how files are found and read, how settings are stored, and how JSON and XML texts are
 * parsed. The file tests work on the one shared CCFileUtils: their fixture builds a folder under
 * the writable path, makes its "packaged" part the resources folder, and undoes its settings
 * afterwards, because that object outlives the test. A test writes real files or zip archives
 * there, changes a setting and compares what the lookup returns. Stored values are checked by
 * opening a second UserDefaults on the same file. The JSON and XML tests work on texts in memory
 * and need no fixture.
 */
#include "engine/base/Underway.h"
#include "engine/base/ValueDict.h"
#include "engine/files/AssetManager.h"
#include "engine/files/CCFileUtils.h"
#include "engine/files/CCSAXRapidParser.h"
#include "engine/files/JsonItem.h"
#include "engine/files/PackagedFiles.h"
#include "engine/files/UserDefaults.h"

#include <gmock/gmock.h>
#include <minizip/zip.h>

#include <filesystem>
#include <fstream>

using testing::ElementsAre;

namespace
{
// Needs the members in their declared order: the initializer of folder already calls through
// files.
class Files : public testing::Test
{
protected:
    Files() : folder(files->getWritablePath() + "files/")
    {
        std::filesystem::create_directories(folder + "packaged/ui");
        std::filesystem::create_directories(folder + "downloaded/ui");
        files->setResourcesFolder(folder + "packaged");
    }
    // The paths, asset manager and package set by a test live in the shared object, so they would
    // carry over into the next test if they were not reset here.
    ~Files() override
    {
        files->setSearchPaths({""});
        files->setAssetManager(nullptr);
        files->setPackagePath("");
        if (const char* resources = getenv("GAME_RESOURCES")) // for the game's tests in the same process
            files->setResourcesFolder(resources);
        std::filesystem::remove_all(folder);
    }

    std::string put(const std::string& name, std::string_view content) const
    {
        // The stream is a temporary, closed at the end of this statement, so the content is on
        // disk before the path is returned. Opening truncates an existing file, which lets a test
        // replace one by putting it again. The string_view is written by its length, zero bytes
        // included.
        std::ofstream(folder + name, std::ios::binary) << content;
        return folder + name;
    }

    // Makes an archive with a single deflated entry. The order of the closing calls matters:
    // closing the entry completes its data, and closing the archive writes the directory, without
    // which readers find no entries.
    std::string putZip(const std::string& name, const std::string& entry, const std::string& content) const
    {
        std::string path = folder + name;
        zipFile zip = zipOpen(path.c_str(), APPEND_STATUS_CREATE);
        zipOpenNewFileInZip(zip, entry.c_str(), nullptr, nullptr, 0, nullptr, 0, nullptr, Z_DEFLATED, 9);
        zipWriteInFileInZip(zip, content.data(), static_cast<unsigned>(content.size()));
        zipCloseFileInZip(zip);
        zipClose(zip, nullptr);
        return path;
    }

    CCFileUtils* files = CCFileUtils::shared();
    std::string folder;
};

TEST_F(Files, DownloadedCopiesWinOverPackagedFiles)
{
    put("packaged/ui/a.txt", "packaged");
    std::string downloaded = put("downloaded/ui/a.txt", "downloaded");
    put("packaged/ui/b.txt", "only packaged");
    put("packaged/empty.txt", "");

    EXPECT_EQ(files->readFile("ui/a.txt"), "packaged");
    // The list is searched in order. a.txt exists in both places and now comes from the first,
    // while b.txt is missing there and falls through to the packaged one.
    files->setSearchPaths({folder + "downloaded", ""});
    EXPECT_EQ(files->readFile("ui/a.txt"), "downloaded");
    EXPECT_EQ(files->getFullPath("ui/a.txt"), downloaded);
    EXPECT_EQ(files->getFullPath(downloaded), downloaded);
    EXPECT_EQ(files->readFile("ui/b.txt"), "only packaged");
    // A packaged file keeps the name it was asked by, and so does a missing one below. The
    // returned path therefore doesn't tell whether a file exists; isFileExist does.
    EXPECT_EQ(files->getFullPath("ui/b.txt"), "ui/b.txt");

    // Starts with text in it, so the test notices if reading an empty file succeeds but leaves the
    // old content in place.
    std::string content = "old";
    EXPECT_TRUE(files->readFile("empty.txt", content));
    EXPECT_EQ(content, "");
    // "ui" exists as a folder in both places, yet must not count as a file.
    for (std::string missing : {"", "ui", "ui/c.txt", "/nowhere/a.txt"})
    {
        EXPECT_FALSE(files->isFileExist(missing)) << missing;
        EXPECT_FALSE(files->readFile(missing, content)) << missing;
        EXPECT_EQ(files->getFullPath(missing), missing);
    }
    EXPECT_EQ(CCFileUtils::getPathBeside("ui/a.plist", "a.png"), "ui/a.png");
}

TEST_F(Files, PropertyListsAreFoundAmongThePackagedFiles)
{
    put("packaged/ui/a.plist", "<plist><dict><key>size</key><integer>7</integer></dict></plist>");
    // Stands before the list is created, so that objects autoreleased while loading are let go
    // when the test ends.
    AutoreleasePool pool;
    ValueDict* list = ValueDict::createWithFile("ui/a.plist");
    ASSERT_TRUE(list);
    EXPECT_EQ(list->getInt("size"), 7);
}

TEST_F(Files, WhatTheAssetManagerCannotReadComesFromThePackage)
{
    // Claims a length of 5 for big.bin but delivers no bytes, and reports -1 for other names. The
    // first case must not pass as a successful read.
    struct Unreadable : AssetManager
    {
        int64_t getLength(const std::string& name) const override { return name == "big.bin" ? 5 : -1; }
        size_t read(const std::string&, void*, size_t) const override { return 0; }
    };
    files->setAssetManager(std::make_shared<Unreadable>());
    std::string content;
    EXPECT_FALSE(files->readFile("big.bin", content));
    // Packaged names stand below "assets/" in the archive, so big.bin is found as assets/big.bin.
    // The order of the checks matters: the same read fails before the package path is set and
    // succeeds after it.
    files->setPackagePath(putZip("app.zip", "assets/big.bin", "bytes"));
    EXPECT_TRUE(files->readFile("big.bin", content));
    EXPECT_EQ(content, "bytes");
    EXPECT_FALSE(files->readFile("other.bin", content));
}

TEST_F(Files, WhatWasReadAheadServesOnceAndOnlyForItsPackage)
{
    const std::string picture = "a picture's first bytes, and all the others";
    put("packaged/ui/a.ccbi", "layout");
    put("packaged/ui/a.png", picture);
    put("packaged/ui/b.ccbi", "other");
    ASSERT_TRUE(files->isFileExist("ui/b.ccbi")); // which tells the package in use
    PackagedFiles::readAhead({"none", "ui"});
    // The reading goes on in the background. The files may be deleted only once it has finished,
    // or the reads below would depend on timing.
    ASSERT_TRUE(Underway::awaitAll(std::chrono::seconds(60)));
    // With the files gone from disk, the next two reads can succeed only from what was read ahead.
    for (const char* name : {"a.ccbi", "a.png", "b.ccbi"})
        std::filesystem::remove(folder + "packaged/ui/" + name);
    EXPECT_EQ(files->readFile("ui/a.ccbi"), "layout");
    EXPECT_EQ(files->readStart("ui/a.png", 7), picture.substr(0, 7));

    // The names exist again with new content. Getting "changed" shows that the first read used up
    // the copy in memory; a copy kept longer would still give "layout".
    put("packaged/ui/a.ccbi", "changed");
    put("packaged/ui/a.png", picture);
    EXPECT_EQ(files->readFile("ui/a.ccbi"), "changed");
    // Asking for more than the file holds gives the whole file, not an error.
    EXPECT_EQ(files->readStart("ui/a.png", 1000), picture);
    EXPECT_EQ(files->readFile("ui/a.png"), picture);

    // Setting the folder drops what was read ahead, even when it is the same folder. b.ccbi was
    // read ahead but not yet used, and its file is deleted, so now it is not found.
    files->setResourcesFolder(folder + "packaged");
    EXPECT_FALSE(files->isFileExist("ui/b.ccbi"));
}

TEST_F(Files, ZipEntriesAreReadWholeOrNotAtAll)
{
    std::string zip = putZip("a.zip", "assets/a.txt", "some text");
    std::string bytes = files->readFile(zip);
    std::string damaged = bytes;
    // The first match is the name in the entry's own header, ahead of the data. The name has five
    // characters, so 8 past its start is the fourth byte after it. XOR with a nonzero value is
    // sure to change that byte.
    damaged[damaged.find("a.txt") + 8] ^= 0x55; // in the packed bytes
    std::string lying = bytes;
    // This signature starts an entry of the zip directory, where the unpacked length stands 24
    // bytes further on, lowest byte first. Writing 4 there contradicts the 9 bytes that the data
    // unpacks to.
    size_t directory = lying.find("PK\1\2");
    lying[directory + 24] = 4; // the unpacked length

    // The text has 9 bytes, so a capacity of 9 just fits and 8 fails. Entry names are compared
    // with regard to case. The archive cut to 60 bytes has lost the closing record by which a zip
    // directory is found.
    struct
    {
        std::string archive;
        const char* entry;
        size_t capacity;
        bool read;
    } cases[] = {
        {zip, "assets/a.txt", 9, true},
        {zip, "assets/a.txt", 20, true},
        {zip, "assets/a.txt", 8, false},
        {zip, "assets/A.txt", 20, false},
        {"", "assets/a.txt", 20, false},
        {folder + "none.zip", "assets/a.txt", 20, false},
        {put("damaged.zip", damaged), "assets/a.txt", 20, false},
        {put("lying.zip", lying), "assets/a.txt", 20, false},
        {put("cut.zip", bytes.substr(0, 60)), "assets/a.txt", 20, false},
    };
    for (const auto& [archive, entry, capacity, read] : cases)
    {
        SCOPED_TRACE(archive + " " + entry + " " + std::to_string(capacity));
        std::string buffer(capacity, '.');
        // Goes in as the room in the buffer and comes back as the unpacked length, or unchanged
        // when reading fails.
        size_t size = capacity;
        EXPECT_EQ(
            CCFileUtils::loadFromZip(archive, entry, reinterpret_cast<unsigned char*>(buffer.data()), size),
            read);
        EXPECT_EQ(size, read ? 9 : capacity);
        // The dots show which bytes were written. With room for 20, the 9 of the text are followed
        // by 11 dots; after a failure all dots must still stand, so no half-unpacked data may
        // reach the caller's buffer.
        EXPECT_EQ(buffer, read ? "some text" + std::string(capacity - 9, '.') : std::string(capacity, '.'));
    }
}

TEST_F(Files, StoredValuesSurviveOnceFlushed)
{
    const std::string file = folder + "values";
    // Holds what a line-based file format could trip over: separators, a backslash before an n, a
    // real line break, a zero and a byte that is not valid UTF-8. The explicit length is needed to
    // get past the zero in the middle; 11 also takes in the literal's closing zero.
    const std::string strange("a=b\\n\n\0 \xff=", 11);
    {
        UserDefaults values(file);
        values.setText(strange, strange);
        values.setText("", "empty key");
        values.setInt("int", -2147483647);
        values.setBool("on", true);
        values.setBool("off", false);
        // Has 17 significant digits, as many as a double can need, so writing fewer would bring
        // back another number.
        values.setDouble("time", 1700000000123.0625);
        values.setFloat("volume", 0.9f);
        values.setText("port", "9933");
        values.flush();
        // Comes after the flush and must be lost: the destructor doesn't save, and the second
        // object reads -2147483647.
        values.setInt("int", 1);
    }
    // The defaults passed below differ from the stored values, so a value that was not found can't
    // be mistaken for one that was.
    UserDefaults values(file);
    EXPECT_EQ(values.getText(strange), strange);
    EXPECT_EQ(values.getText(""), "empty key");
    EXPECT_EQ(values.getInt("int", 5), -2147483647);
    EXPECT_TRUE(values.getBool("on"));
    EXPECT_FALSE(values.getBool("off", true));
    EXPECT_EQ(values.getDouble("time"), 1700000000123.0625);
    EXPECT_EQ(values.getFloat("volume"), 0.9f);
    // Stored as text and read as a number: the getters convert.
    EXPECT_EQ(values.getInt("port"), 9933);
    EXPECT_EQ(values.getText("absent", "x") + std::to_string(values.getInt("absent", 3)), "x3");
}

TEST_F(Files, DamagedStoredValuesAreKeptAside)
{
    const std::string file = folder + "values";
    {
        UserDefaults values(file);
        values.setText("uid", "1000");
        values.flush();
    }
    std::string damaged = files->readFile(file);
    // Turns 1000 into 2000 and keeps the file's length, so neither the size nor a look at the
    // number gives the damage away.
    damaged[damaged.find("1000")] = '2';
    put("values", damaged);

    UserDefaults values(file);
    // A damaged file counts as empty: the default is returned instead of 2000, and the file's
    // bytes are kept under another name. Saving afterwards gives a readable file again.
    EXPECT_EQ(values.getText("uid", "none"), "none");
    EXPECT_EQ(files->readFile(file + ".damaged"), damaged);
    values.setText("uid", "3");
    values.flush();
    EXPECT_EQ(UserDefaults(file).getText("uid"), "3");
}

TEST(Json, ReadsValuesAndFallsBackForWhatIsNotThere)
{
    // A raw string, so the escapes in "name" reach the parser as written and it has to decode them
    // itself.
    JsonRoot root = JsonItem::parse(R"({"response": [{"status": 7, "time": 1700000000123, "name": "a\u00e9\n",
        "speed": 0.5, "on": true, "none": null, "big": 4000000000, "huge": 1e300}], "empty": {}})");
    ASSERT_TRUE(root);
    EXPECT_EQ(JsonItem::getSize(root), 2);
    EXPECT_STREQ(JsonItem::getName(JsonItem::getItem(root, 1)), "empty");
    JsonItem* first = JsonItem::getItem(JsonItem::getItem(root, "response"), 0);
    EXPECT_EQ(JsonItem::getInt(first, "status", -1), 7);
    EXPECT_EQ(JsonItem::getDouble(first, "time"), 1700000000123.0);
    EXPECT_EQ(JsonItem::getText(first, "name"), "a\u00e9\n");
    EXPECT_EQ(JsonItem::getFloat(first, "speed"), 0.5f);
    // Above the largest int, 2147483647, so the 32 bits are kept and the sign is not: getInt gives
    // -294967296, which is 4000000000 again as unsigned. The long below is limited instead of
    // wrapped.
    EXPECT_EQ(static_cast<unsigned>(JsonItem::getInt(first, "big")), 4000000000u);
    EXPECT_EQ(JsonItem::getLong(first, "huge"), LLONG_MAX);
    EXPECT_TRUE(JsonItem::isText(JsonItem::getItem(first, "name")));

    // Lookups can be chained without checks: asking inside a null value gives no item, and the
    // getters answer a missing item with the default.
    JsonItem* absent = JsonItem::getItem(JsonItem::getItem(first, "none"), "deeper");
    EXPECT_FALSE(absent);
    EXPECT_EQ(JsonItem::getItem(root, 2), nullptr);
    EXPECT_EQ(JsonItem::getItem(root, -1), nullptr);
    EXPECT_EQ(JsonItem::getInt(absent, "x", 3), 3);
    EXPECT_EQ(JsonItem::asText(absent, "x"), "x");
    // The status is a number, and a number is not turned into text, so the default comes back.
    EXPECT_EQ(JsonItem::getText(first, "status", "no text"), "no text");
}

TEST(Json, BrokenAndDeeplyNestedTextsAreHarmless)
{
    // Among these are a comma with nothing after it, half of a surrogate pair, a second value
    // after the first, and a number too large for a double.
    for (const char* text : {"", "{", "[1,]", "{\"a\" 1}", "\"\\ud800\"", "[1] 2", "nul", "1e999"})
        EXPECT_FALSE(JsonItem::parse(text)) << text;

    // Recursion with a call for each level would run out of stack at this depth. The second text
    // is valid, so releasing its tree is put to the same test as parsing it.
    const size_t depth = 1000000;
    EXPECT_FALSE(JsonItem::parse(std::string(depth, '[')));
    JsonRoot root = JsonItem::parse(std::string(depth, '[') + std::string(depth, ']'));
    EXPECT_EQ(JsonItem::getSize(root), 1);
}

// Writes down each event as one string, so that a test can compare the whole sequence.
struct Events : CCSAXRapidDelegator
{
    std::vector<std::string> seen;

    void startElement(void*, const char* name, const char** attributes) override
    {
        seen.push_back(std::string("<") + name);
        // The list alternates names and values and ends with a null pointer. An empty value still
        // adds its space, hence the trailing one after c in the expected text.
        for (; *attributes; ++attributes)
            seen.back() += std::string(" ") + *attributes;
    }
    void endElement(void*, const char* name) override { seen.push_back(std::string("/") + name); }
    void textHandler(void*, const char* text, int length) override { seen.emplace_back(text, length); }
};

bool parse(const std::string& text, Events& events)
{
    CCSAXRapidParser parser;
    parser.init("UTF-8");
    parser.setDelegator(&events);
    return parser.parse(text.data(), text.size());
}

// The declaration, the comment and the line break before the first layer give no events, while the
// spaces around x=&#65; are kept. An element closed in its own tag gives both a start and an end.
TEST(XmlEvents, ComeOnceAndInTheOrderOfTheText)
{
    Events events;
    EXPECT_TRUE(parse(
        "<?xml version=\"1.0\"?><!-- <x> --><map a='1' b=\"&lt;/>\" c=''>\n <layer><data> x=&#65; </data>"
        "</layer><layer><data>b</data>c</layer><tile gid='2'/></map>",
        events));
    EXPECT_THAT(events.seen,
                ElementsAre("<map a 1 b </> c ", "<layer", "<data", " x=A ", "/data", "/layer", "<layer",
                            "<data", "b", "/data", "c", "/layer", "<tile gid 2", "/tile", "/map"));
}

TEST(XmlEvents, NoneComeFromADamagedText)
{
    // 200000 elements that are left open. Every second one has "/>" inside an attribute value,
    // which a simple search for closing tags would take for an end.
    std::string deep;
    for (int i = 0; i < 200000; ++i)
        deep += i % 2 ? "<a b='/>'>" : "<a>";
    // Shared by all the texts. The first one opens two elements correctly before it breaks off, so
    // an empty list means that no event is sent until the whole text has proved sound.
    Events events;
    for (const std::string& text :
         {std::string("<map><layer></map"), std::string("<map a=1/>"), std::string("text"), deep})
        EXPECT_FALSE(parse(text, events)) << text.substr(0, 20);
    EXPECT_THAT(events.seen, ElementsAre());
    EXPECT_FALSE(CCSAXRapidParser().parse("missing.tmx"));
}
} // namespace
