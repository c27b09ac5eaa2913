#pragma once

#include "engine/files/JsonItem.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

/** The parameters of a command as the game server got them. */
class Received
{
public:
    explicit Received(std::shared_ptr<JsonItem> all, const JsonItem* mine)
        : m_all(std::move(all)), m_mine(mine)
    {
    }

    bool has(const char* name) const { return JsonItem::getItem(m_mine, name); }
    /** A member of any scalar kind as text; "" when absent. */
    std::string operator[](const char* name) const;
    const JsonItem* json() const { return m_mine; }

private:
    std::shared_ptr<JsonItem> m_all;
    const JsonItem* m_mine;
};

/** The game server, played by the test. It answers only what it is told to. */
class Server
{
public:
    /** Every command of that key so far. */
    std::vector<Received> sent(const std::string& key) const;
    /** Answers the oldest command of that key that waits; when none does, all that are still to come. */
    void replies(const std::string& key, const std::string& params);
    void pushes(const std::string& key, const std::string& params);
    /** Commands of that key wait from now on, and are not carried out. */
    static void holds(const std::string& key);
    /** Those that waited are carried out and answered. */
    static void releases(const std::string& key);
    /** Those that waited never are. */
    static void loses(const std::string& key);
    static void setClock(long long milliseconds);
    static void dropsLine();
    /** How it answers from now on, as "told" or "silent"; without a mode as usual. */
    static void behaves(const std::string& mode = "");

    // The player whom it keeps
    /** His whole document. */
    static std::string player();
    /** Sets these members of his document. */
    static void changesPlayer(const std::string& members);
    /** He begins anew, as "accounts/NAME.json" has him. */
    static void beginsAs(const std::string& account);
    /** He begins anew, and no command has come. */
    static void forgetsPlayer();
    /** Others do that to him now, as "attack" with {"seconds": 60}; without a name, what is due by itself. */
    static void happens(const std::string& what = "", const std::string& params = "");

    /** Any other call that the stand-in server knows, such as {"do": "kick"}. */
    static std::string tell(const std::string& call);

private:
    std::map<std::string, size_t> m_answered;
    std::map<std::string, bool> m_always;
};
