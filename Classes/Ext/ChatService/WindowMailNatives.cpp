/*
 * Passes the window's wishes about mails and chat rooms on to the game, mostly to MailController.
 * A native takes what it needs out of its Java arguments while the call lasts, packs it into a
 * piece of work and gives that to inGame, which keeps the order of the calls. Checks for empty or
 * impossible arguments sit inside the work, and a refused request ends without a word, since these
 * natives return nothing. For a new room, composeRoom first puts name and members into
 * MailController, and the step that follows builds on them.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/ChatService/JNIScheduleObject.h"
#include "Ext/ChatService/WindowCalls.h"
#include "Net/ServerMessages.h"
#include "controller/ChatController.h"
#include "controller/MailController.h"
#include "engine/base/Log.h"
#include "engine/director/Scheduler.h"

// What the native window does with mails, conversations and chat rooms. Their words stay out of the log.

namespace
{
MailController* mails()
{
    return MailController::getInstance();
}

/** One that the window holds, with times in seconds, as if the server had sent it. */
void takeMail(ValueDict* mail)
{
    // The limit itself still counts as no donation: a reply of 7 gives "0", one of 8 gives "1".
    constexpr int mostWithoutDonation = 7;
    // Seconds become milliseconds, written as text: 1700000000 turns into "1700000000000".
    // Multiplying by 1000.0 moves the sum to double, as the result would not fit into 32 bits, and
    // "%.f" prints it without decimals.
    mail->set("createTime", CCCommonUtils::format("%.f", mail->getInt("createTime") * 1000.0));
    mail->set("donate", mail->getInt("reply") > mostWithoutDonation ? "1" : "0");
    mails()->addMailFromAndroidToList(mail, true);
}

/** Joined by "|". */
ValueArray* listOf(const std::string& uids)
{
    // "12|34" gives a list of two entries, in the order of the text.
    ValueArray* list = ValueArray::create();
    for (const std::string& uid : CCCommonUtils::splitString(uids, "|"))
        list->add(uid);
    return list;
}

/** Who comes into a room, or has to leave it. */
void changeMembers(JNIEnv* env, jstring roomId, jstring memberNames, jstring memberUids,
                   decltype(&MailController::inviteChatRoomMembers) change)
{
    // The captures are evaluated here, on the calling thread, before inGame is entered. Inviting
    // and removing differ only in the member function passed as change, so both must keep the same
    // signature.
    inGame(
        [room = textOf(env, roomId), names = textOf(env, memberNames), uids = textOf(env, memberUids), change]
        {
            // One empty text, which is also what a null jstring becomes, drops the whole request.
            // The controller wants the uids as a list and before the names, the other way round
            // than the natives deliver them.
            if (!room.empty() && !names.empty() && !uids.empty())
                (mails()->*change)(room, listOf(uids), names);
        });
}

/** False for a room without members. One without a name bears theirs. */
bool composeRoom(const std::string& roomName, const std::string& memberNames, const std::string& memberUids)
{
    // Returns before the controller is touched, so what an earlier call has set there stays as it
    // was.
    if (memberNames.empty() || memberUids.empty())
        return false;
    // The controller keeps these texts after the call. Whoever composes a room decides whether
    // they are to stay, as for a letter, or to be cleared, as after creating the room.
    mails()->setChatRoomInfo(roomName.empty() ? memberNames : roomName, memberNames, memberUids);
    return true;
}
} // namespace

// Java finds these functions by name alone, so they need C linkage, and package, class and method
// must be spelt exactly as on the Java side. A name changed here still compiles, but the call from
// Java then fails at run time.
extern "C"
{
    // Mails

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_requestMoreMail(JNIEnv* env, jclass,
                                                                                   jstring fromUid,
                                                                                   jstring mailUid,
                                                                                   jint count)
    {
        // A jstring and the JNIEnv are good only on this thread and during this call, while the
        // work may run later on another. The lambda therefore carries its own std::string copies.
        inGame(
            [fromUid = textOf(env, fromUid), mailUid = textOf(env, mailUid), count]
            {
                LOG_INFO("count:%d fromUid:%s uid:%s", count, fromUid.c_str(), mailUid.c_str());
                mails()->requestMoreMail(fromUid, mailUid, count);
            });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_sendMailMsg(
        JNIEnv* env, jclass, jstring toName, jstring title, jstring contents, jstring allianceUid,
        jstring mailUid, jboolean getUnread, jint type, jstring sendLocalTime, jstring toUid)
    {
        inGame(
            [toName = textOf(env, toName), title = textOf(env, title), contents = textOf(env, contents),
             allianceUid = textOf(env, allianceUid), mailUid = textOf(env, mailUid), getUnread, type,
             sendLocalTime = textOf(env, sendLocalTime), toUid = textOf(env, toUid)]
            {
                // Only uids and the type are logged; title and contents are left out on purpose.
                LOG_INFO("toUidStr : %s uidStr : %s type : %d", toUid.c_str(), mailUid.c_str(), type);
                // The order differs from the native's: sendLocalTime moves up to fourth place,
                // before allianceUid, and toUid comes after type. Most of these are plain strings,
                // so the compiler would not notice two that were swapped.
                mails()->sendMailToServer(toName, title, contents, sendLocalTime, allianceUid, mailUid,
                                          getUnread, type, toUid, "", true);
            });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_transportMailInfo(JNIEnv*, jclass,
                                                                                     jlong mailData)
    {
        LOG_INFO("transportMailInfo");
        // Zero stands for no object. It has to be caught before takeBuiltByShell is given the
        // value as a handle.
        if (mailData == 0)
        {
            LOG_HERE("mailData==NULL");
            return;
        }
        // The handle is exchanged for its object here, once, and the result travels with the work
        // until that has run.
        inGame(
            [given = takeBuiltByShell(mailData)]
            {
                // The cast gives null for anything that is not a dictionary. That case and a
                // dictionary without "mailInfo" both end as a null mail, which is logged and then
                // skipped.
                const auto* data = dynamic_cast<ValueDict*>(given.getObject());
                ValueDict* mail = data ? data->getDict("mailInfo") : nullptr;
                LOG_INFO(mail ? "mailInfoDic!=NULL" : "mailInfoDic==NULL");
                if (mail)
                    takeMail(mail);
            });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_deleteSingleMail(JNIEnv* env, jclass,
                                                                                    jint tabType, jint type,
                                                                                    jstring mailUid,
                                                                                    jstring fromUid)
    {
        inGame(
            [tabType, type, mailUid = textOf(env, mailUid), fromUid = textOf(env, fromUid)]
            {
                LOG_INFO("tabType:%d  type:%d  mailUid:%s  fromUid:%s", tabType, type, mailUid.c_str(),
                         fromUid.c_str());
                // A negative tab or an empty mail uid is dropped. fromUid is passed on even when
                // it is empty.
                if (tabType >= 0 && !mailUid.empty())
                    mails()->deleteMailFromAndroid(tabType, type, mailUid, fromUid);
            });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_deleteMutiMail(JNIEnv* env, jclass,
                                                                                  jstring mailUids,
                                                                                  jstring types)
    {
        inGame(
            [mailUids = textOf(env, mailUids), types = textOf(env, types)]
            {
                LOG_INFO("mailUids:%s  types:%s", mailUids.c_str(), types.c_str());
                // Dropped only when both texts are empty; one of them is enough to go on. No uids
                // together with types "3" still reaches the controller.
                if (!mailUids.empty() || !types.empty())
                    mails()->deleteMailBySelectFromAndroid(mailUids, types);
            });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_testMailCommand(JNIEnv*, jclass)
    {
        inGame([] { ChatController::getInstance()->testMailCommand(); });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_readMail(JNIEnv* env, jclass,
                                                                            jstring mailUid, jint type)
    {
        inGame(
            [mailUid = textOf(env, mailUid), type]
            {
                LOG_INFO("mailUid:%s  type:%d", mailUid.c_str(), type);
                mails()->notyfyReadMail(mailUid, type);
            });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_readChatMail(JNIEnv* env, jclass,
                                                                                jstring fromUser,
                                                                                jboolean isMod)
    {
        inGame(
            [fromUser = textOf(env, fromUser), isMod]
            {
                LOG_INFO("fromUserStr:%s", fromUser.c_str());
                mails()->notyfyReadChatMail(fromUser, isMod);
            });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_getUpdateMail(JNIEnv* env, jclass,
                                                                                 jstring lastModifyTime)
    {
        inGame([lastModifyTime = textOf(env, lastModifyTime)] { mails()->getUpdateMail(lastModifyTime); });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_postUnreadMailNum(JNIEnv*, jclass,
                                                                                     jint unreadNum)
    {
        inGame(
            [=]
            {
                LOG_INFO("unreadNum:%d", unreadNum);
                // Stored before the refresh is scheduled, because refreshUI passes no number of
                // its own to the HUD.
                mails()->setNewMailUnreadNum(unreadNum);
                // The HUD follows 0.1 seconds later, through the timer, and not within this call.
                Scheduler::shared()->scheduleOnce(&JNIScheduleObject::refreshUI,
                                                  JNIScheduleObject::getInstance(), 0.1f);
            });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_changeMailListSwitch(JNIEnv*, jclass,
                                                                                        jboolean isOn)
    {
        inGame(
            [=]
            {
                LOG_INFO("isOn:%d", isOn);
                mails()->setIsNewMailListEnable(isOn);
            });
    }

    // Rooms

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_createChatRoom(
        JNIEnv* env, jclass, jstring memberName, jstring memberUid, jstring roomName, jstring content)
    {
        inGame(
            [memberNames = textOf(env, memberName), memberUids = textOf(env, memberUid),
             name = textOf(env, roomName), firstMessage = textOf(env, content)]
            {
                // Without members nothing is created, and the controller's room info is left
                // untouched.
                if (!composeRoom(name, memberNames, memberUids))
                    return;
                // Takes the first message only. Name and members have to be in the controller by
                // now, which makes composeRoom the necessary first step.
                mails()->createChatRoom(firstMessage);
                // Emptied again, so that the members of this room do not linger for whatever is
                // composed next.
                mails()->setChatRoomInfo("", "", "");
            });
    }

    /** For the letter that the game is writing. */
    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_selectChatRoomMember(JNIEnv* env, jclass,
                                                                                        jstring roomName,
                                                                                        jstring memberName,
                                                                                        jstring memberUid)
    {
        inGame(
            [name = textOf(env, roomName), memberNames = textOf(env, memberName),
             memberUids = textOf(env, memberUid)]
            {
                // Here the room info stays in the controller, since the letter is still being
                // written. One second later refreshMailWriteName announces that the name has
                // changed; for a refused room no announcement is made.
                if (composeRoom(name, memberNames, memberUids))
                    Scheduler::shared()->scheduleOnce(&JNIScheduleObject::refreshMailWriteName,
                                                      JNIScheduleObject::getInstance(), 1);
            });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_inviteChatRoomMember(JNIEnv* env, jclass,
                                                                                        jstring roomId,
                                                                                        jstring memberName,
                                                                                        jstring memberUid)
    {
        // Names come before uids in this call. Both are jstrings, so exchanging them would compile
        // and send names as uids.
        changeMembers(env, roomId, memberName, memberUid, &MailController::inviteChatRoomMembers);
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_kickChatRoomMember(JNIEnv* env, jclass,
                                                                                      jstring roomId,
                                                                                      jstring memberName,
                                                                                      jstring memberUid)
    {
        changeMembers(env, roomId, memberName, memberUid, &MailController::kickChatRoomMembers);
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_quitChatRoom(JNIEnv* env, jclass,
                                                                                jstring roomId)
    {
        inGame(
            [room = textOf(env, roomId)]
            {
                // A missing room id arrives as empty text and is stopped here, before the
                // controller is asked to leave anything.
                if (!room.empty())
                    mails()->quitChatRoom(room);
            });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_modifyChatRoomName(JNIEnv* env, jclass,
                                                                                      jstring roomId,
                                                                                      jstring roomName)
    {
        inGame(
            [room = textOf(env, roomId), name = textOf(env, roomName)]
            {
                // Unlike for a new room, where the members' names step in, an empty name is
                // refused here and the old one stays.
                if (!room.empty() && !name.empty())
                    mails()->modifyChatRoomName(room, name);
            });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_sendChatRoomMsg(JNIEnv* env, jclass,
                                                                                   jstring roomId,
                                                                                   jstring msg,
                                                                                   jstring sendLocalTime)
    {
        inGame(
            [room = textOf(env, roomId), text = textOf(env, msg), time = textOf(env, sendLocalTime)]
            {
                // Room and text are needed; the time is passed on as it came, even if it is empty.
                if (!room.empty() && !text.empty())
                    mails()->sendChatRoomMsg(room, text, time);
            });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_getChatRoomMsgRecord(JNIEnv* env, jclass,
                                                                                        jstring roomId,
                                                                                        jint start,
                                                                                        jint count)
    {
        inGame(
            [room = textOf(env, roomId), start, count]
            {
                // Records are counted from 1, so a start of 1 with a count of 20 passes, while a
                // start or a count of 0 is dropped.
                if (!room.empty() && start >= 1 && count >= 1)
                    mails()->requestChatRoomMsgRecord(true, start, count, room);
            });
    }
}
