/*
 * Loads the game's tables, texts and server addresses and hands them out to the rest of the game.
 * The first call of shared() runs init, which settles whether downloaded files may stand in for
 * the shipped ones and then loads the database, the game configuration and the texts of the chosen
 * language. The free functions at the end look up rows and texts through that one controller and
 * give empty results when a table is missing. Choosing the language can also write to the user
 * defaults.
 */
#include "controller/LocalController.h"

#include "Ext/CCDevice.h"
#include "Ext/CCINIParser.h"
#include "Ext/CCRapidXMLParser.h"
#include "engine/base/Log.h"
#include "engine/files/CCFileUtils.h"
#include "engine/files/UserDefaults.h"

#include <ctime>

static constexpr char localPath[] = "local/";
static constexpr char databaseFile[] = "database.local.xml";
static constexpr char gameConfigFile[] = "game_config.xml";

void DebugConfig::parseConfig(CCRapidXMLParser* configuration)
{
    if (!configuration)
        return;
    // A section that is missing leaves its switches at the values they had.
    const auto read = [=](const char* item, const char* key, bool& state)
    {
        if (const ValueDict* found = configuration->findObject(item))
            found->read(key, state);
    };
    read("guide_config", "skip", skip);
    read("guide_config", "skip_begin", skip_begin);
    read("other_config", "skip_new_game_check", skip_new_game_check);
    read("other_config", "open_gm_setting", open_gm_setting);
    read("other_config", "show_other_version", show_other_version);
    read("other_config", "show_fps", show_fps);
    read("other_config", "enable_console", enable_console);
    read("other_config", "sfs_debug", sfs_debug);
    // The stored value is written only when the switch is on; when it is off, whatever the user
    // defaults hold stays.
    if (sfs_debug)
    {
        UserDefaults::shared()->setText("sfs_debug", "1");
        UserDefaults::shared()->flush();
    }
}

LocalController* LocalController::shared()
{
    static LocalController* instance = nullptr;
    if (!instance)
    {
        // The pointer is set before init runs, so a call of shared() from within the loading gets
        // this object and does not start a second one.
        instance = new LocalController();
        instance->init();
    }
    return instance;
}

LocalController::~LocalController()
{
    purgeData();
}

// Drops the tables only. The addresses, the debug switches and the language stay, and the getters
// have no table to give until init has run again.
void LocalController::purgeData()
{
    m_texts = nullptr;
    m_database = nullptr;
    m_gameConfig = nullptr;
}

/** Files that hold nothing leave the table that is there: the game can go on with it. */
template <class Table>
static void load(CCSafeObject<Table>& table, const std::string& path, const std::string& fallback)
{
    Table* loaded = Table::parseWithFile(path, fallback);
    if (!loaded)
        return;
    // An empty table is still taken when there is none yet, so that the getters have an object to
    // give.
    if (!table || !loaded->isEmpty())
        table = loaded;
    // The table holds its own reference by now. Giving up this one also lets go of a result that
    // was not taken.
    loaded->release();
}

void LocalController::init()
{
    const auto* files = CCFileUtils::shared();
    // Downloaded tables count only once the app knows which of its versions they were made for.
    const bool mayUseDownloads = !UserDefaults::shared()->getText("current-app-version-code").empty();
    const auto newest = [&](const std::string& name)
    {
        const std::string downloaded = files->getWritablePath() + name;
        return mayUseDownloads && files->isFileExist(downloaded) ? downloaded : localPath + name;
    };

    clock_t start = clock();
    load(m_database, newest(databaseFile), std::string(localPath) + databaseFile);
    LOG_INFO("rapidxml load Time %lu", static_cast<unsigned long>(clock() - start));

    // No downloaded copy is looked for here. Without the file the addresses keep their values;
    // with it, a repeated init overwrites what the setters have put there.
    const std::string gameConfig = std::string(localPath) + gameConfigFile;
    if (files->isFileExist(gameConfig))
    {
        load(m_gameConfig, gameConfig, gameConfig);
        const ValueDict* serverList = m_gameConfig->getObjectByKey("server_list_addr");
        m_serverListUrl = serverList->getText("url");
        m_serverListIp = serverList->getText("ip");
        m_serverListPort = serverList->getInt("port");
        const ValueDict* server = m_gameConfig->getObjectByKey("server_addr");
        m_serverIp = server->getText("ip");
        m_serverPort = server->getInt("port");
        m_serverBackupPort = server->getInt("backup_port");
        m_zone = server->getText("zone");
        m_getFilePort = m_gameConfig->getObjectByKey("get_file_addr")->getText("port");
        m_debugConfig.parseConfig(m_gameConfig);
    }

    start = clock();
    const std::string textFile = "text_" + getLanguageFileName() + ".ini";
    load(m_texts, newest(textFile), localPath + textFile);
    LOG_INFO("iniParser load Time %lu", static_cast<unsigned long>(clock() - start));
}

CCRapidXMLParser* LocalController::DBXMLManager() const
{
    EXPECT_THAT_OR_LOG(m_database, "Must init before use the XML!");
    return m_database;
}

CCRapidXMLParser* LocalController::GameXMLManager() const
{
    EXPECT_THAT_OR_LOG(m_gameConfig, "Must init before use the XML!");
    return m_gameConfig;
}

CCINIParser* LocalController::TextINIManager() const
{
    EXPECT_THAT_OR_LOG(m_texts, "Must init before use the INI!");
    return m_texts;
}

std::string LocalController::getLanguageFileName()
{
    // A code from setLang or an earlier call is returned as it is, with no look whether its texts
    // exist.
    if (!m_language.empty())
        return m_language;
    const std::string preferred = UserDefaults::shared()->getText("preferred-language");
    std::string code = preferred.empty() ? getLanguageFileNameBasedOnUserSystem() : preferred;
    // Only a shipped text file counts. A device that reports "pt-BR" gives "pt", which becomes
    // "en" if local/text_pt.ini is not there.
    if (!CCFileUtils::shared()->isFileExist(localPath + ("text_" + code) + ".ini"))
        code = "en";
    m_language = code;
    // This also holds when nothing is stored yet, so the first choice is saved and later starts
    // find it.
    if (code != preferred)
    {
        UserDefaults::shared()->setText("preferred-language", code);
        // The downloaded pack holds the tables of the former language.
        UserDefaults::shared()->setText("current-version-code", "");
        UserDefaults::shared()->flush();
    }
    return code;
}

std::string LocalController::getLanguageFileNameBasedOnUserSystem()
{
    static constexpr const char* languages[][2] = {
        {"zh_TW", "zh_TW"}, {"zh-Hant", "zh_TW"}, {"zh_CN", "zh_CN"}, {"zh-Hans", "zh_CN"}, {"en", "en"},
        {"pt", "pt"},       {"tr", "tr"},         {"fr", "fr"},       {"no", "no"},         {"ko", "ko"},
        {"ja", "ja"},       {"nl", "nl"},         {"it", "it"},       {"de", "de"},         {"es", "es"},
        {"th", "th"},       {"ru", "ru"},         {"pl", "pl"},       {"ro", "ro"},         {"fa", "fa"},
    };
    const std::string device = CCDevice::getLanguage();
    LOG_INFO("test lang %s", device.c_str());
    // The first entry found anywhere in the device's text wins: "zh-Hant-HK" gives "zh_TW", while
    // a bare "zh" contains no entry and ends as "en".
    for (const auto& [part, code] : languages)
        if (device.find(part) != std::string::npos)
            return code;
    return "en";
}

ValueDict* rowOf(const std::string& id)
{
    const CCRapidXMLParser* tables = LocalController::shared()->DBXMLManager();
    // Without tables the caller still gets a dictionary, so it can read from the result without a
    // check.
    return tables ? tables->getObjectByKey(id) : ValueDict::create();
}

ValueDict* rowOf(int id)
{
    return rowOf(std::to_string(id));
}

// The vector holds plain pointers and retains nothing, so use the rows at once and do not keep
// them across init or purgeData.
std::vector<ValueDict*> rowsOf(const std::string& group)
{
    std::vector<ValueDict*> rows;
    if (const CCRapidXMLParser* tables = LocalController::shared()->DBXMLManager())
        for (const ValueDict::Entry& row : *tables->getGroupByKey(group))
            rows.push_back(static_cast<ValueDict*>(row.value));
    return rows;
}

std::string localText(const std::string& id, const std::vector<std::string>& arguments)
{
    const CCINIParser* texts = LocalController::shared()->TextINIManager();
    return texts ? texts->getObjectByKey(id, arguments) : "";
}
