#pragma once

#include <map>
#include <string>
#include <vector>

class ChatMailInfo;
class ValueDict;

/** Merges what is new in each channel into the chat, the mails and the shell's window. */
class MailSync
{
public:
    /** By channel id, the last message that the window has. */
    explicit MailSync(std::map<std::string, int> heldSeqIds) : m_heldSeqIds(std::move(heldSeqIds)) {}

    /** One channel of the server's reply. */
    void merge(const ValueDict* room);
    /** What has come, for the window: pieces joined by ",", their fields by "|". */
    const std::string& getSummary() const { return m_summary; }

private:
    using Messages = std::vector<ValueDict*>;

    void mergeChat(int channel, const std::string& id, const Messages& messages);
    void mergeChatRoom(const ValueDict* room, const Messages& messages);
    void mergeConversations(const Messages& mails);
    void mergeSystemMails(const Messages& mails);
    bool isNewToWindow(const std::string& id, const ChatMailInfo& message) const;
    void addPiece(const std::string& piece);

    std::map<std::string, int> m_heldSeqIds;
    std::string m_summary;
};
