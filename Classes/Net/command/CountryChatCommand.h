#pragma once

#include "Net/command/CommandBase.h"

class ValueArray;

/** One line for a chat channel. With a `dialog`, readers see that text id filled with `msgarr`. */
class CountryChatCommand : public CommandBase
{
public:
    static constexpr const char* toKingdom = "chat.country";
    static constexpr const char* toAlliance = "al.msg";

    CountryChatCommand(const std::string& cmd, const std::string& msg, int post,
                       const std::string& sendLocalTime, const std::string& dialog, ValueArray* msgarr);
    bool handleRecieve(ValueDict* reply) override;
    void handleNoReply() override;

private:
    bool isOfPlayer() const;
    void showRefusal(const ValueDict* params) const;
    void confirm(const ValueDict* params) const;

    const int m_post;
};

/** A line for the whole kingdom, paid for with gold or with an item. */
class NoticeChatCommand : public CommandBase
{
public:
    NoticeChatCommand(const std::string& msg, bool usePoint, int itemId, const std::string& sendLocalTime);

private:
    void takeAnswer(ValueDict* params) override;
    static void showRefusal(const std::string& code, const ValueDict* params);

    const bool m_usePoint;
    const int m_itemId;
};
