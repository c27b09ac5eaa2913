/*
 * Keeps mail conversations in step with messages that are pushed, paged in, read or deleted. The
 * dictionary of a first message is parsed twice, once as the MailInfo that stands for the thread
 * and once as the MailDialogInfo put into it; later ones become messages of the thread found under
 * the key. A thread begun by the player lies under the partner's uid and is renamed when its first
 * message comes, so the key of a thread can change. A message is added to its thread before it is
 * announced.
 */
#include "controller/MailController.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "Net/command/MailUpkeepCommands.h"
#include "engine/base/Log.h"
#include "model/ChatMailInfo.h"
#include "model/GlobalData.h"
#include "model/MailCounters.h"
#include "model/MailDialogInfo.h"
#include "model/MailInfo.h"
#include "model/StoredMails.h"
#include "view/popup/mail/MailDialogView.h"

#include <algorithm>

namespace
{
// For the types named below, the thread's unread number and the shared counter rise by one. For
// the others, such as a message the player sent, both numbers of the thread are read from the data
// instead and the shared counter stays as it is.
void countNewMessage(MailInfo& thread, int type, const ValueDict* data)
{
    ++thread.totalNum;
    if (MailType::isModerator(type) || type == MailType::received || type == MailType::toAlliance ||
        type == MailType::chatRoom)
    {
        ++thread.unreadDialogNum;
        ++MailCounters::of(thread).unread;
    }
    else
    {
        data->read("unread", thread.unreadDialogNum);
        data->read("totalNum", thread.totalNum);
    }
}

// Only moderators' and sent types are looked up. Null for the others, or when none is kept, and
// the caller then begins a conversation.
MailInfo* conversationToOpen(const std::string& partnerUid, int type)
{
    const bool isModerators = MailType::isModerator(type);
    return isModerators || type == MailType::sent ? storedConversation(partnerUid, isModerators) : nullptr;
}

/** Until its first mail it is kept under the partner's uid. */
MailInfo* beginConversation(const std::string& name, const std::string& uid, const std::string& modLanguage,
                            int type)
{
    ValueDict* data = ValueDict::create();
    data->set("type", std::to_string(type));
    data->set("createTime", MailDialogInfo::createTimeOfNow());
    data->set("rewardId", "");
    data->set("fromName", name);
    data->set("fromUid", uid);
    data->set("modLanguage", modLanguage);
    data->set("save", "0");
    data->set("rewardStatus", "0");
    data->set("contents", "");
    data->set("itemIdFlag", "0");
    data->set("uid", uid);
    // The value exitMailDialog sets on a thread that has been read: an empty conversation has
    // nothing unread.
    data->set("status", "1");
    MailInfo* thread = parsed<MailInfo>(data);
    storeMail(thread->uid, thread);
    return thread;
}

/** The server has counted one of which it knows more messages: it lies beyond the pages that have come. */
void countIfNew(const MailInfo& thread, const ValueDict* data)
{
    // Without a totalNum the message counts as the first. A totalNum of 1 raises the total, one of
    // 7 leaves it alone.
    if (data->getInt("totalNum", 1) == 1)
        ++MailCounters::of(thread).total;
}

// A message without a uid cannot be told from another, so it is reported as not held and gets
// added.
bool holds(const MailInfo& thread, const MailDialogInfo& message)
{
    const std::vector<MailDialogInfo*> messages = thread.messages();
    return !message.uid.empty() && std::ranges::count(messages, message.uid, &MailDialogInfo::uid) > 0;
}
} // namespace

// New messages

void MailController::pushMailDialogFirst(ValueDict* data)
{
    MailInfo* thread = parsed<MailInfo>(data);
    storeMail(thread->uid, thread);
    // A thread that comes already read is just stored: it is not counted and no message is
    // announced.
    if (thread->status != 0)
        return;
    if (thread->tabType == MailFolder::persons || thread->tabType == MailFolder::moderator)
    {
        ++MailCounters::of(*thread).unread;
        countIfNew(*thread, data);
    }
    MailDialogInfo* message = parsed<MailDialogInfo>(data);
    thread->addOlderMessage(message);
    announceMessage(thread, message, true, WindowChannel::persons);
}

void MailController::addOneDialogToMailEnd(ValueDict* data, const std::string& key, int channel)
{
    LOG_INFO("addOneDialogToMailEnd uid %s", data->getText("uid").c_str());
    MailDialogInfo* message = parsed<MailDialogInfo>(data);
    MailInfo* thread = storedMail(key);
    if (thread)
    {
        if (thread->isBegunHere() && !message->uid.empty())
        {
            renameStoredMail(*thread, message->uid);
            countIfNew(*thread, data);
            // countNewMessage adds this message below. With a totalNum of 5 in the data the thread
            // goes to 4 here and back to 5 there, instead of ending at 6.
            thread->totalNum = data->getInt("totalNum", thread->totalNum + 1) - 1; // before this one
        }
        thread->showAsLatest(*message);
        countNewMessage(*thread, message->type, data);
    }
    else
    {
        thread = parsed<MailInfo>(data);
        // A room is stored under the given key and not under its uid, because exitMailDialog and
        // the room methods look for it by its chatRoomId. It adds nothing to the total either.
        const bool isRoom = message->type == MailType::chatRoom;
        if (isRoom)
            thread->chatRoomId = key;
        else
            countIfNew(*thread, data);
        storeMail(isRoom ? key : thread->uid, thread);
    }
    thread->addNewerMessage(message);
    announceMessage(thread, message, true, channel);
}

// Native mail gets the message itself, whether or not its window is showing. The game's own views
// get just the notices, and none while the chat covers them.
void MailController::announceMessage(MailInfo* thread, MailDialogInfo* message, bool isNew, int channel)
{
    if (ChatServiceGlintbox::enableNativeMail)
        handleMailMessage(thread, message, isNew, channel);
    if (ChatServiceGlintbox::isChatShowing)
        return;
    post(mailListChange);
    post(conversationChange);
}

// Older messages

void MailController::addOneDialogToMail(MailInfo* thread, ValueDict* data, bool notify)
{
    // A page comes twice when the conversation was opened again meanwhile.
    if (MailDialogInfo* message = parsed<MailDialogInfo>(data); !holds(*thread, *message))
        thread->addOlderMessage(message);
    // With native mail off the notices go out even if notify is false. With it on they need notify
    // and a chat that is not showing.
    if ((notify && !ChatServiceGlintbox::isChatShowing) || !ChatServiceGlintbox::enableNativeMail)
    {
        post(conversationChange);
        post(mailListChange);
    }
}

void MailController::addOneDialogToMail(ValueDict* data, const std::string& key)
{
    MailInfo* thread = storedMail(key);
    if (!thread)
        return;
    LOG_INFO("addOneDialogToMail fromUid %s", thread->fromUid.c_str());
    if (!ChatServiceGlintbox::enableNativeMail)
        return addOneDialogToMail(thread, data, true);
    MailDialogInfo* message = parsed<MailDialogInfo>(data);
    thread->addOlderMessage(message);
    announceMessage(thread, message, false, WindowChannel::persons);
}

void MailController::refreshMailDialogContent(const std::string& uid, ValueDict* content)
{
    // Held to the end, since the last lines still write to the thread after notices have been
    // posted from the loop.
    const CCSafeObject<MailInfo> thread = storedMail(uid);
    if (!thread)
        return;
    const std::vector<ValueDict*> chats = content->records("chats");
    // Filled only while the native window shows. Otherwise the messages go through
    // addOneDialogToMail, which posts the notices, and this stays empty.
    ValueArray* forWindow = ValueArray::create();
    for (ValueDict* chat : chats)
    {
        if (ChatServiceGlintbox::isChatShowing && ChatServiceGlintbox::enableNativeMail)
        {
            MailDialogInfo* message = parsed<MailDialogInfo>(chat);
            thread->addOlderMessage(message);
            forWindow->add(ChatMailInfo::create(thread, message, false, WindowChannel::persons));
        }
        else
            addOneDialogToMail(thread, chat, true);
    }
    if (ChatServiceGlintbox::enableNativeMail && !chats.empty())
        notifyMailMsgToAndroid(forWindow, thread->fromUid, thread->fromName, false);
    // Set after the page is in: these are the server's full numbers, not those of the page.
    thread->totalNum = content->getInt("totalNum");
    thread->unreadDialogNum = content->getInt("unread");
}

void MailController::requestMoreMail(const std::string& partnerUid, const std::string& key, int held)
{
    (new MailDialogReadBatchCommand(partnerUid, key, held, pageSize))->sendAndRelease();
}

// Opening and leaving

void MailController::openMailDialogViewFirst(const std::string& name, const std::string& uid,
                                             const std::string& modLanguage, int type)
{
    if (ChatServiceGlintbox::enableNativeMail)
        ChatServiceGlintbox::isChatDialogNeedBack = false;
    MailInfo* thread = conversationToOpen(uid, type);
    if (!thread)
        thread = beginConversation(name, uid, modLanguage, type);
    // The native window needs both switches; if either is off, the game's own panel opens.
    if (ChatServiceGlintbox::enableNativeMail && GlobalData::shared()->android_native_chat == 1)
        handleMailMessageForOpen(thread);
    else
        openPanel(MailDialogView::create(thread));
}

void MailController::exitMailDialog(MailInfo* thread)
{
    // Copied first, because the record looked up below may be this same thread, and its number
    // would be gone before the shared counter is lowered.
    const int unread = thread->unreadDialogNum;
    if (unread < 1)
        return;
    const bool isModerators = MailType::isModerator(thread->type);
    const bool isRoom = thread->type == MailType::chatRoom;
    if (!isRoom) // the server would take the conversation with the room's first writer for read
    {
        auto* command =
            new MailDialogReadCommand(thread->fromUid, MailThreadCommand::conversation, thread->uid, false);
        command->sendAndRelease();
    }
    // A log-in may have replaced the thread's record while it was open.
    if (MailInfo* kept =
            isRoom ? storedMail(thread->chatRoomId) : storedConversation(thread->fromUid, isModerators))
        kept->unreadDialogNum -= unread;
    // If the kept record is another one, this thread still has its old number. With 3 read here
    // and 5 unread there, the kept one goes to 2 and this one to 0.
    thread->unreadDialogNum = 0;
    thread->status = 1;

    int& counter = MailCounters::of(*thread).unread;
    // Never below zero: 3 read against a counter of 2 gives 0.
    counter = std::max(counter - unread, 0);
    post(mailListChange);
}

// Deleting

void MailController::removeMailDialog(const std::string& key, const std::string& messageUid,
                                      const std::string& /*type*/)
{
    MailInfo* thread = storedMail(key);
    if (!thread)
        return;
    const std::string uid = messageUid; // it may be the message's own
    const std::vector<MailDialogInfo*> messages = thread->messages();
    // When the message is not held, the total stays, but the server is still asked to delete it
    // and the notice still goes out.
    if (const auto found = std::ranges::find(messages, uid, &MailDialogInfo::uid); found != messages.end())
    {
        thread->dialogs->remove(*found);
        --thread->totalNum;
    }
    // Asked afresh, as the copy above still lists the removed message. If a thread of a, b and c
    // is named after c, removing c renames it to b, while removing a leaves the name.
    if (thread->messages().empty())
    {
        // The emptied conversation stays in the store but is no longer counted.
        --GlobalData::shared()->mailCount.perT;
        renameStoredMail(*thread, thread->fromUid); // as before its first message
    }
    else if (thread->uid == uid) // the server knows it by any of its messages, so not by one that goes
        renameStoredMail(*thread, thread->messages().back()->uid);
    removeMailFromServer(uid, 1);
    post(mailListDelete);
}

// The store goes by key; partnerUid is used just for the native chat, and tab travels with the
// notice.
void MailController::removeDialogMail(const std::string& partnerUid, const std::string& key, int tab)
{
    const CCSafeObject<MailInfo> thread = storedMail(key);
    if (!thread)
        return;
    // Before it leaves the store: the command looks there whether it is a moderator's.
    auto* command =
        new MailDialogDeleteCommand(thread->fromUid, MailThreadCommand::conversation, thread->uid);
    command->sendAndRelease();

    MailCounters::subtract(*thread);
    if (thread->tabType == MailFolder::persons && ChatServiceGlintbox::enableNativeMail)
        ChatServiceGlintbox::deleteUserMail(partnerUid);
    takeStoredMail(key);
    post(mailListDelete, tab);
}
