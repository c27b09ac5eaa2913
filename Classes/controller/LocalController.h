#pragma once

#include "Ext/CCSafeObject.h"

#include <string>
#include <vector>

class CCINIParser;
class CCRapidXMLParser;
class ValueDict;

/** The debug switches of the game configuration, each named as its key there. */
class DebugConfig
{
public:
    void parseConfig(CCRapidXMLParser* configuration);

    bool skip = false;
    bool skip_begin = false;
    bool skip_new_game_check = false;
    bool open_gm_setting = false;
    bool show_other_version = false;
    bool show_fps = false;
    bool enable_console = false;
    bool sfs_debug = false;
};

/** The tables that ship with the app, or their downloaded successors, and the language of the texts. */
class LocalController : public RefObject
{
public:
    /** Loads all tables on its first call. */
    static LocalController* shared();
    ~LocalController() override;

    /** Loads all tables again; a damaged one leaves the table that was there. */
    void init();
    void purgeData();

    /** The tables belong to the controller; null, with a log line, before `init`. */
    CCRapidXMLParser* DBXMLManager() const;
    CCRapidXMLParser* GameXMLManager() const;
    CCINIParser* TextINIManager() const;

    /** The language of the texts, such as "en". */
    std::string getLanguageFileName();
    /** The language that the device's one stands for, whether there are texts in it or not. */
    static std::string getLanguageFileNameBasedOnUserSystem();
    /** "" has it chosen anew. */
    void setLang(const std::string& code) { m_language = code; }

    virtual std::string getServerListUrl() { return m_serverListUrl; }
    virtual void setServerListUrl(const std::string& url) { m_serverListUrl = url; }
    virtual std::string getServerListIp() { return m_serverListIp; }
    virtual void setServerListIp(const std::string& ip) { m_serverListIp = ip; }
    virtual int getServerListPort() { return m_serverListPort; }
    virtual void setServerListPort(int port) { m_serverListPort = port; }
    virtual std::string getServerIp() { return m_serverIp; }
    virtual void setServerIp(const std::string& ip) { m_serverIp = ip; }
    virtual int getServerPort() { return m_serverPort; }
    virtual void setServerPort(int port) { m_serverPort = port; }
    virtual int getServerBackupPort() { return m_serverBackupPort; }
    virtual void setServerBackupPort(int port) { m_serverBackupPort = port; }
    virtual std::string getZone() { return m_zone; }
    virtual void setZone(const std::string& zone) { m_zone = zone; }
    virtual std::string getGetFilePort() { return m_getFilePort; }
    virtual void setGetFilePort(const std::string& port) { m_getFilePort = port; }
    virtual DebugConfig* getDebugConfig() { return &m_debugConfig; }

private:
    LocalController() = default;

    std::string m_serverListUrl;
    std::string m_serverListIp;
    int m_serverListPort = 0;
    std::string m_serverIp;
    int m_serverPort = 0;
    int m_serverBackupPort = 0;
    std::string m_zone;
    std::string m_getFilePort;
    DebugConfig m_debugConfig;
    CCSafeObject<CCRapidXMLParser> m_database;
    CCSafeObject<CCRapidXMLParser> m_gameConfig;
    CCSafeObject<CCINIParser> m_texts;
    std::string m_language;
};

/** A row of the game's tables; an unknown id is logged once and gives an empty dictionary. */
ValueDict* rowOf(const std::string& id);
ValueDict* rowOf(int id);
/**
 * The rows of a group, in order: for (const ValueDict* row : rowsOf("guide")). Each has its "id". None, with
 * a log line, for an unknown group.
 */
std::vector<ValueDict*> rowsOf(const std::string& group);

/** The localized text of an id, with arguments for "{0}", "{1}" ...: localText("115825", {name,
 * CC_ITOA(level)}). */
std::string localText(const std::string& id, const std::vector<std::string>& arguments = {});
