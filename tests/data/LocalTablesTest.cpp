/*
 * Checks how text and row tables are parsed, and which of several tables the shared
 * `LocalController` ends up using. `LocalTables` writes small files into a folder of its own, and
 * `parse` hands them straight to one parser. `ShippedTables` instead points the resources folder
 * at such files and lets `init` load them, so a test must write its files and settings before
 * `init` runs. The controller and the user settings are shared between tests, which is why both
 * fixtures blank or reload them at their ends.
 */
#include "Ext/CCINIParser.h"
#include "Ext/CCRapidXMLParser.h"
#include "controller/LocalController.h"
#include "engine/base/Missing.h"
#include "engine/files/CCFileUtils.h"
#include "engine/files/UserDefaults.h"
#include "model/FirstDragonConfig.h"
#include "model/OtherAloneConfig.h"
#include "view/popup/offers/VipUtil.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

using testing::HasSubstr;

namespace
{
class LocalTables : public testing::Test
{
protected:
    // `folder` is built with `files`, so `files` must stay declared before it. The settings are
    // blanked because a language or version left from elsewhere would decide which tables `init`
    // takes.
    LocalTables() : folder(files->getWritablePath() + "tables/")
    {
        std::filesystem::create_directories(folder + "local");
        for (const char* name : settings)
            UserDefaults::shared()->setText(name, "");
    }
    // The downloaded database lies outside `folder`, so it has to be removed separately, or a
    // later test could load it.
    ~LocalTables() override
    {
        std::filesystem::remove_all(folder);
        std::filesystem::remove(files->getWritablePath() + "database.local.xml");
        for (const char* name : settings)
            UserDefaults::shared()->setText(name, "");
    }

    // Binary mode keeps line ends as the test wrote them, such as the "\r\n" that one test relies
    // on. The temporary stream closes at the end of its statement, so the file is complete before
    // its path is returned.
    std::string put(const std::string& name, std::string_view content) const
    {
        std::ofstream(folder + name, std::ios::binary) << content;
        return folder + name;
    }

    static constexpr const char* settings[] = {"preferred-language", "current-app-version-code"};
    CCFileUtils* const files = CCFileUtils::shared();
    const std::string folder;
    AutoreleasePool pool;
};

// `kept` has to hold the table before `release` gives up the reference that came with `made`; the
// other way round the table could be gone before it is returned. When nothing could be parsed, the
// result is an empty pointer.
template <class Table>
CCSafeObject<Table> parse(const std::string& path, const std::string& fallback)
{
    Table* made = Table::parseWithFile(path, fallback);
    CCSafeObject<Table> kept = made;
    if (made)
        made->release();
    return kept;
}

/** The shipped tables replaced by small ones, which `init` reads. */
class ShippedTables : public LocalTables
{
protected:
    // Puts the least that `init` needs in place, then has the language chosen anew. It does not
    // call `init`, so a test can still add or replace files first.
    ShippedTables()
    {
        ship("database.local.xml", database("shipped"));
        ship("text_en.ini", "1=one");
        files->setResourcesFolder(folder);
        tables->setLang("");
    }
    // This body runs before the base destructor, so the controller has left the small tables
    // before their folder is deleted. Without the last `init`, later tests would still see the
    // rows of this one.
    ~ShippedTables() override
    {
        files->setResourcesFolder(getenv("GAME_RESOURCES"));
        tables->setLang("");
        tables->init();
    }

    // The row's `from` names the file it came from, which is how `origin` tells two otherwise
    // equal databases apart.
    static std::string database(const std::string& origin)
    {
        return "<database><Group id='goods'><item id='5' from='" + origin + "'/></Group></database>";
    }
    void ship(const std::string& name, std::string_view content) const { put("local/" + name, content); }
    void download(std::string_view content) const
    {
        std::ofstream(files->getWritablePath() + "database.local.xml") << content;
    }
    // Loads again on each call, so files and settings changed since the last call take effect.
    std::string origin() const
    {
        tables->init();
        return tables->DBXMLManager()->getObjectByKey("5")->getText("from");
    }

    LocalController* const tables = LocalController::shared();
};
} // namespace

TEST_F(LocalTables, ATextIsFoundAsItsLineHasIt)
{
    // Only the first "=" divides a line, so "sum=a=b" gives "a=b". Spaces around key and value
    // stay, the "\r" goes, a written "\n" becomes a line break, and the later of two equal keys
    // wins. The last line needs no line end.
    const auto texts =
        parse<CCINIParser>(put("text.ini", "sum=a=b\r\nspaced = kept \n   \nno sign\n=nameless\n"
                                           "none=\ntwice=1\ntwice=2\nlines=one\\ntwo\nlast=end"),
                           "");
    ASSERT_TRUE(texts);
    const std::map<std::string, std::string> expected = {
        {"sum", "a=b"}, {"spaced ", " kept "}, {"", "nameless"}, {"none", ""},
        {"twice", "2"}, {"last", "end"},       {"no sign", ""},  {"lines", "one\ntwo"},
    };
    for (const auto& [key, text] : expected)
        EXPECT_EQ(texts->getObjectByKey(key), text) << key;
    // "none" and "no sign" both read as "", but "no sign" is also noted as missing. The note comes
    // from the lookup in the loop above, so this check must follow it.
    EXPECT_THAT(Missing::getAll(), HasSubstr("text no sign\n"));
}

TEST_F(LocalTables, ArgumentsFillATextsPlaces)
{
    // The first path leads to no file, so the table comes from the fallback.
    const auto texts = parse<CCINIParser>("none.ini", put("text.ini", "hi={0} has {1}, {0}!"));
    ASSERT_TRUE(texts);
    EXPECT_EQ(texts->getObjectByKey("hi", {"Ann", "3"}), "Ann has 3, Ann!");
    // Here a count comes first, then that many arguments. Places are filled one after the other:
    // {0} becomes "{1}", and the next step turns this into "3" together with the original {1}.
    EXPECT_EQ(texts->getObjectByKey("hi", "2", "{1}", "3"), "3 has 3, 3!");
    // With a count of 1 the second argument is ignored and {1} stays as it is.
    EXPECT_EQ(texts->getObjectByKey("hi", "1", "Ann", "3"), "Ann has {1}, Ann!");
    // A null argument ends the filling, so even {1}, for which "3" is given, is left.
    EXPECT_EQ(texts->getObjectByKey("hi", "2", static_cast<const char*>(nullptr), "3"), "{0} has {1}, {0}!");
}

TEST_F(LocalTables, RowsAreFoundByIdAndByGroup)
{
    const auto table = parse<CCRapidXMLParser>(
        put("table.xml",
            "<?xml version='1.0'?><root><Group id='goods'><item id='1' name='a &amp; b'/><x id='2' n='old'/>"
            "</Group><Other id='no'><item id='3'/></Other><Group id='building'>text<b id='2' n='new'/><b/>"
            "</Group></root>"),
        "");
    EXPECT_EQ(table->getObjectByKey("1")->getText("name"), "a & b");
    // Two rows have the id 2. By id alone the one that stands later in the file is found; the
    // earlier one can still be reached through its group.
    EXPECT_EQ(table->getObjectByKey("2")->getText("n"), "new");
    EXPECT_EQ(table->getGroupByKey("goods")->getDict("2")->getText("n"), "old");
    // Neither the loose text nor the `b` without an id counts as a row.
    EXPECT_EQ(table->getGroupByKey("building")->count(), 1);
    // Row 3 stands under `Other` and not under `Group`, so it is not read. The lookup gives an
    // empty row rather than null, and notes the id as missing.
    EXPECT_EQ(table->getObjectByKey("3")->count(), 0);
    EXPECT_THAT(Missing::getAll(), HasSubstr("row 3\n"));
}

TEST_F(LocalTables, NothingIsFoundBeforeTheyAreLoaded)
{
    LocalController* tables = LocalController::shared();
    // After the purge, lookups must give empty results. The shared controller is loaded again at
    // the end, since other tests use it too.
    tables->purgeData();
    EXPECT_EQ(rowOf(5)->count(), 0);
    EXPECT_TRUE(rowsOf("goods").empty());
    EXPECT_EQ(VipUtil::getVipLevel(500), 0);
    tables->init();
}

TEST_F(ShippedTables, DownloadedOnesCountOnceTheAppHasAVersion)
{
    download(database("downloaded"));
    // The downloaded file is already there, but without a version code the shipped one still
    // counts.
    EXPECT_EQ(origin(), "shipped");
    UserDefaults::shared()->setText("current-app-version-code", "1.0.0");
    EXPECT_EQ(origin(), "downloaded");
}

TEST_F(ShippedTables, DamagedOnesLeaveWhatIsThere)
{
    UserDefaults::shared()->setText("current-app-version-code", "1.0.0");
    // The version is set, so this file would count, but it breaks off inside a tag and `init`
    // falls back to the shipped one.
    download("<database><Group id='goods'><item id='5'");
    EXPECT_EQ(origin(), "shipped");
    // Now neither database can be read. The second `init` must keep the rows and texts of the
    // first instead of emptying them.
    ship("database.local.xml", "");
    ship("text_en.ini", "\x1f\x8b half a zip");
    EXPECT_EQ(origin(), "shipped");
    EXPECT_EQ(localText("1"), "one");
}

TEST_F(ShippedTables, ALanguageWithoutTextsBecomesEnglish)
{
    UserDefaults* defaults = UserDefaults::shared();
    ship("text_fr.ini", "1=un");
    defaults->setText("preferred-language", "fr");
    tables->init();
    EXPECT_EQ(localText("1"), "un");
    defaults->setText("preferred-language", "de");
    EXPECT_EQ(tables->getLanguageFileName(), "fr"); // until it is chosen anew
    // An empty language makes the controller choose again. There is no text file for "de", so it
    // takes "en" and also writes that into the setting.
    tables->setLang("");
    EXPECT_EQ(tables->getLanguageFileName(), "en");
    EXPECT_EQ(defaults->getText("preferred-language"), "en");
}

TEST_F(ShippedTables, TheGameConfigurationGivesAddressesAndSwitches)
{
    // The port "7000x" is read up to its first letter, and the backup port, which has no
    // attribute, becomes 0.
    ship("game_config.xml",
         "<c><Group id='a'><i id='server_addr' ip='host' port='7000x' zone='z'/>"
         "<i id='guide_config' skip='no'/><i id='other_config' show_fps='false' enable_console='1'/>"
         "</Group></c>");
    tables->init();
    EXPECT_EQ(tables->getServerIp(), "host");
    EXPECT_EQ(tables->getServerPort(), 7000);
    EXPECT_EQ(tables->getServerBackupPort(), 0);
    // Even "no" switches `skip` on, while "false" and a missing attribute leave a switch off. The
    // configuration is shared, so it is blanked again at the end.
    const DebugConfig* debug = tables->getDebugConfig();
    EXPECT_TRUE(debug->skip);
    EXPECT_TRUE(debug->enable_console);
    EXPECT_FALSE(debug->show_fps);
    EXPECT_FALSE(debug->skip_begin);
    *tables->getDebugConfig() = {};
}

TEST_F(ShippedTables, SingleEffectsKeepWhatTheirRowLacks)
{
    // The three temperatures are not taken over: entry 2 stays 40 instead of becoming 25. The wave
    // takes its speed from the row and keeps its own length of 160. Fifteen numbers make no colour
    // matrix, so the pointer is null; the sixteen further down do.
    ship("database.local.xml",
         "<d><Group id='e'><i id='first_dragon_click' tempList='5,15,25' critI='x'/><i id='wave_flag_param' "
         "speed='9'/>"
         "<i id='gold_soldier_color_matrix' colorMatris='1,2,3,4,5,6,7,8,9,10,11,12,13,14,15'/></Group></d>");
    tables->init();
    EXPECT_EQ(FirstDragonConfig::GetConfig().tempList[2], 40);
    EXPECT_EQ(FirstDragonConfig::GetConfig().critI, 0);
    EXPECT_EQ(OtherAloneConfig::getWaveFlagParam().speed, 9);
    EXPECT_EQ(OtherAloneConfig::getWaveFlagParam().wlength, 160);
    EXPECT_FALSE(OtherAloneConfig::getGoldSoldierColorMatrix());

    ship("database.local.xml", "<d><Group id='e'><i id='gold_soldier_color_matrix' "
                               "colorMatris='0.5,2,3,4,5,6,7,8,9,10,11,12,13,14,15,16'/></Group></d>");
    tables->init();
    EXPECT_EQ(OtherAloneConfig::getGoldSoldierColorMatrix()[0], 0.5f);
}
