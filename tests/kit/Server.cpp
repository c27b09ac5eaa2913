/*
 * Plays the game server for a test: each method fills a small JSON form and sends it through tell,
 * which fails the test on an empty answer or an error. Calls that look at or stop the game's
 * commands settle first, and those that send the game something settle afterwards. The counts in
 * m_answered and m_always let replies choose between a single answer and a standing one.
 */
#include "kit/Server.h"

#include "kit/Drift.h"
#include "kit/ServerData.h"

#include "engine/platform/JavaBridge.h"

#include <gtest/gtest.h>

#include <cmath>

namespace
{
void settle()
{
    EXPECT_TRUE(JavaBridge::call<bool>({"Shell", "settle", "()Z"}, false))
        << "the game server does not answer";
}
} // namespace

std::string Received::operator[](const char* name) const
{
    const JsonItem* item = JsonItem::getItem(m_mine, name);
    if (JsonItem::isBool(item))
        return JsonItem::asLong(item) ? "true" : "false";
    if (JsonItem::isNumber(item))
    {
        // 3.0 gives "3", but 2.5 gives "2.500000", as std::to_string writes six decimals.
        const double number = JsonItem::asDouble(item);
        return number == std::floor(number) ? std::to_string(JsonItem::asLong(item)) : std::to_string(number);
    }
    return JsonItem::asText(item);
}

std::string Server::tell(const std::string& call)
{
    const std::string answer = JavaBridge::call<std::string>(
        {"Shell", "control", "(Ljava/lang/String;)Ljava/lang/String;"}, "", call);
    EXPECT_TRUE(!answer.empty() && answer.find("\"error\"") == std::string::npos) << call << ": " << answer;
    // Found by the call's text, and never reset here. Reading the player leaves the flag alone,
    // while changing him sets it through "params"; so does happens, but only when it is given
    // parameters.
    for (const char* deed : {"\"params\"", "\"lose\"", "\"mode\"", "\"forget\"", "\"account\""})
        hasPlayedServer |= call.find(deed) != std::string::npos;
    return answer;
}

std::vector<Received> Server::sent(const std::string& key) const
{
    settle();
    const std::shared_ptr<JsonItem> all = JsonItem::parse(tell(json(R"({"do": "sent", "cmd": ?})", key)));
    const JsonItem* list = JsonItem::getItem(all.get(), "sent");
    std::vector<Received> commands;
    // Each command shares the parsed tree, since its own pointer leads into it.
    for (int index = 0; index < JsonItem::getSize(list); ++index)
        commands.emplace_back(all, JsonItem::getItem(list, index));
    return commands;
}

void Server::replies(const std::string& key, const std::string& params)
{
    // With two commands sent, the first two calls answer one each, and the third finds none
    // waiting and sets a standing reply. From then on further calls for this key only replace that
    // reply, even if commands have come meanwhile.
    if (!m_always[key] && sent(key).size() > m_answered[key])
    {
        ++m_answered[key];
        pushes(key, params); // an answer is a message with the command's key
        return;
    }
    m_always[key] = true;
    tell(json(R"({"do": "reply", "cmd": ?, "params": ...})", key, params));
}

void Server::pushes(const std::string& key, const std::string& params)
{
    tell(json(R"({"do": "push", "cmd": ?, "params": ...})", key, params));
    settle();
}

void Server::holds(const std::string& key)
{
    settle();
    tell(json(R"({"do": "hold", "cmd": ?})", key));
}

void Server::releases(const std::string& key)
{
    settle();
    tell(json(R"({"do": "release", "cmd": ?})", key));
    settle();
}

void Server::loses(const std::string& key)
{
    settle();
    tell(json(R"({"do": "lose", "cmd": ?})", key));
}

void Server::setClock(long long milliseconds)
{
    tell(json(R"({"do": "clock", "now": ?})", milliseconds));
}

std::string Server::player()
{
    return tell(R"({"do": "player"})");
}

void Server::changesPlayer(const std::string& members)
{
    tell(json(R"({"do": "player", "params": ...})", members));
}

void Server::happens(const std::string& what, const std::string& params)
{
    // Both places may be empty, and each then takes its comma along: happens() sends {"do":
    // "happen"}.
    tell(json(R"({"do": "happen", ..., ...})", what.empty() ? "" : json(R"("what": ?)", what),
              params.empty() ? "" : R"("params": )" + params));
}

void Server::dropsLine()
{
    tell(R"({"do": "drop"})");
}

void Server::beginsAs(const std::string& account)
{
    tell(json(R"({"do": "account", "name": ?})", account));
}

void Server::forgetsPlayer()
{
    tell(R"({"do": "forget"})");
}

void Server::behaves(const std::string& mode)
{
    tell(json(R"({"do": "mode", "mode": ?})", mode));
}
