/*
 * Turns lists of game data into arrays of Java objects for the chat window, and a table of
 * language keys into an array of their texts. Each JNI function at the end does its work inside
 * fromGame and returns what that yields. The three that take an index look up a waiting list with
 * stagedList; toJava then walks it and calls a function that writes one entry's fields into a
 * JavaRecords. The lists lie in dictionaries of ChatController and MailController, so one has to
 * be staged there before it is asked for; otherwise the answer is null.
 */
#include "Ext/ChatService/WindowCalls.h"
#include "controller/ChatController.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/platform/JavaRecords.h"
#include "model/ChatInfo.h"
#include "model/ChatMailInfo.h"

// The lists that the native window fetches. A list waits under the index that was announced; of one that is
// fetched nothing stays, but for players.

namespace
{
/** The texts that the window shows on its own buttons and signs. Some come twice. */
constexpr const char* chatLangKeys[] = {
    "E100068", "115020",  "105207",  "105209",           "105210", "105300", "105302", "105304",  "105307",
    "105308",  "105309",  "105312",  "105313",           "105315", "105316", "105321", "105322",  "105502",
    "105602",  "108584",  "115922",  "115923",           "115925", "115926", "115929", "115181",  "115182",
    "115281",  "115282",  "115168",  "115169",           "115170", "105326", "105327", "105328",  "105324",
    "105325",  "115068",  "confirm", "cancel_btn_label", "114110", "104932", "105564", "101205",  "105329",
    "105522",  "105591",  "105330",  "105332",           "137450", "105333", "104371", "104912",  "105331",
    "115100",  "115101",  "115102",  "115104",           "103001", "105348", "105349", "105350",  "105351",
    "105352",  "105353",  "105354",  "105355",           "105344", "119004", "113907", "105356",  "105357",
    "105369",  "103731",  "105569",  "103738",           "103783", "133053", "115337", "115338",  "115339",
    "115340",  "132000",  "108675",  "105519",           "105590", "105591", "105592", "105593",  "3000002",
    "105734",  "105735",  "138067",  "138068",           "105570", "105512", "105599", "108523",  "4100013",
    "4100014", "114010",  "101007",  "115295",           "114012", "115103", "105718", "133017",  "105550",
    "105710",  "105711",  "105537",  "105712",           "105713", "105538", "105708", "105709",  "115356",
    "105527",  "115312",  "114101",  "138039",           "114121", "114000", "114002", "105385",  "111665",
    "105778",  "105781",  "105782",  "137451",           "105516", "103758", "105373", "105374",  "105547",
    "102187",  "108678",  "105384",  "115540",           "115541", "115542", "115543", "115539",  "115534",
    "111660",  "105383",  "105777",  "105504",           "105505", "114102", "114006", "114008",  "105523",
    "114014",  "114016",  "114019",  "114020",           "114115", "114116", "114117", "114022",  "101227",
    "114124",  "114128",  "105068",  "105069",           "113905", "110014", "110100", "110119",  "110120",
    "110121",  "105722",  "105732",  "105742",           "111079", "111080", "111066", "114135",  "133062",
    "133026",  "133100",  "137460",  "137461",           "133270", "114111", "114025", "115464",  "115476",
    "105714",  "105720",  "105726",  "105727",           "105728", "105729", "105730", "3110118", "103786",
    "105750",  "101019",  "110167",  "110191",           "115335", "114144", "115399", "105757",  "105759",
    "138065",  "115429",  "138099",  "111504",           "105567", "114005", "105524", "137429",  "137431",
    "137430",  "105118",  "105117",  "111506",           "105700", "105704", "105578", "105702",  "105706",
    "108554",  "105579",  "105019",  "115341",           "105701", "105705", "105583", "105703",  "105581",
    "105707",  "105535",  "105582",  "105580",           "103715", "108896", "105305", "115335",  "115544",
    "105771",  "101041",  "101042",  "103691",           "133083", "115493", "115494", "115496",  "105347",
    "7100270", "7100271",
};
// Repeated keys count too, so this equals the number of records that getChatLangArray adds to an
// array of this length.
constexpr int langCount = std::size(chatLangKeys);

/** Null when there is none, or an empty one. */
CCSafeObject<ValueArray> stagedList(const ValueDict* stage, int index)
{
    // A cast of null gives null, so an index without an entry and an entry that is no ValueArray
    // end the same way.
    auto* list = dynamic_cast<ValueArray*>(stage->get(index));
    // With empty lists turned away here, toJava gets at least one entry, and its callers need only
    // a single check for null.
    return list && list->count() > 0 ? list : nullptr;
}

/** By what the message shares. */
void setAttachment(JavaRecords& items, const ChatMailInfo& message)
{
    // One Java field takes four kinds of id, so its reader has to look at post, which addMessage
    // sends too, to know which kind it holds.
    constexpr const char* field = "attachmentId";
    switch (message.post)
    {
    case ChatInfo::allianceShare:
        return items.set(field, message.allianceId);
    case ChatInfo::battleReportShare:
        return items.set(field, message.reportUid);
    case ChatInfo::scoutReportShare:
        return items.set(field, message.detectReportUid);
    case ChatInfo::equipmentShare:
        // equipId is a number, but the field takes text: 1204 goes out as "1204".
        return items.set(field, std::to_string(message.equipId));
    default:
        // For other posts the field is not written and keeps what a new record has.
        return;
    }
}

// The strings must match the field names of the Java class that is named in the call of toJava, so
// a renamed field needs a change on both sides.
void addMessage(JavaRecords& items, const ChatMailInfo& message)
{
    // Begins the record that the set calls below fill, so it has to come before them.
    items.add();
    items.set("isNewMsg", message.isNewMsg);
    items.set("isSelfMsg", message.isSelfMsg);
    items.set("channelType", message.channelType);
    items.set("sequenceId", message.sequenceId);
    items.set("lastUpdateTime", message.lastUpdateTime);
    items.set("post", message.post);
    items.set("gmod", message.gmod);
    items.set("headPicVer", message.headPicVer);
    items.set("vip", message.vip);
    items.set("createTime", message.createTime);
    items.set("mailId", message.mailId);
    items.set("uid", message.uid);
    items.set("name", message.name);
    items.set("asn", message.asn);
    setAttachment(items, message);
    items.set("msg", message.msg);
    items.set("translateMsg", message.translateMsg);
    items.set("headPic", message.headPic);
    items.set("originalLang", message.originalLang);
    items.set("sendLocalTime", wholeOf(message.sendLocalTime));
}

// Unlike a chat message, a mail comes as a dictionary, so its values are looked up by key and each
// getter decides the type that Java receives.
void addMail(JavaRecords& items, const ValueDict& mail)
{
    items.add();
    items.set("type", mail.getInt("type"));
    // Read as a double because the undivided number is too large for an int: 1500000000000 becomes
    // 1500000000, which is below the int limit of 2147483647.
    items.set("createTime", static_cast<int>(integerOf(mail.getDouble("createTime") / 1000)));
    // These keys are spelled alike in the dictionary and in the Java class, so one string serves
    // for both.
    for (const char* key : {"status", "reply", "rewardStatus", "itemIdFlag", "save"})
        items.set(key, mail.getInt(key));
    for (const char* key : {"uid", "title", "contents", "fromName"})
        items.set(key, mail.getText(key));
    // The one text whose name differs: fromUser in the dictionary is fromUid in Java.
    items.set("fromUid", mail.getText("fromUser"));
    items.set("rewardId", mail.getText("rewardId"));
}

void addUser(JavaRecords& items, const ValueDict& user)
{
    items.add();
    // Written only when the key is there, so that for a player without an alliance entry the Java
    // fields stay untouched instead of being set from a missing value.
    for (const char* key : {"allianceId", "asn"})
        if (user.has(key))
            items.set(key, user.getText(key));
    for (const char* key : {"uid", "userName", "headPic"})
        items.set(key, user.getText(key));
    // Only entries that really are a BoxedInt are copied. A missing key or a value of another type
    // fails the cast, and the Java field keeps its initial value.
    for (const char* key : {"allianceRank", "headPicVer", "mGmod", "lastUpdateTime", "vipLevel", "vipEndTime",
                            "serverId", "crossFightSrcServerId"})
        if (const auto* number = dynamic_cast<BoxedInt*>(user.get(key)))
            items.set(key, number->getValue());
}

/** A record of another kind leaves a null. */
template <class Record>
jobjectArray toJava(JNIEnv* env, const char* classPath, const ValueArray* list,
                    void (*add)(JavaRecords&, const Record&))
{
    // The array is as long as the list, so each entry must use up exactly one place, by add or by
    // skip. With three entries of which the second is of another kind, Java gets a record, a null
    // and a record, and the third keeps its position.
    JavaRecords items(env, classPath, list->count());
    for (RefObject* entry : *list)
        if (const auto* record = dynamic_cast<Record*>(entry))
            add(items, *record);
        else
            items.skip();
    return items.get();
}
} // namespace

// The Java runtime finds these functions by names built from package, class and method. C linkage
// keeps the names as written; a rename on either side breaks the link.
extern "C"
{
    JNIEXPORT jobjectArray JNICALL Java_com_norq_chatservice_host_GameHost_getChatLangArray(JNIEnv* env,
                                                                                            jclass)
    {
        LOG_INFO("len:%d", langCount);
        return fromGame(
            [=]
            {
                JavaRecords items(env, "com/norq/chatservice/model/LanguageItem", langCount);
                // Records follow the order of the table, and a key that stands there twice gives
                // two equal records.
                for (const char* key : chatLangKeys)
                {
                    items.add();
                    items.set("key", key);
                    items.set("langValue", localText(key));
                }
                return items.get();
            });
    }

    JNIEXPORT jobjectArray JNICALL Java_com_norq_chatservice_host_GameHost_getChatInfoArray(JNIEnv* env,
                                                                                            jclass,
                                                                                            jint index,
                                                                                            jstring id)
    {
        // Converted before the check, since the lambda compares a C++ string and has no use for
        // the Java one.
        const std::string channel = textOf(env, id);
        // An empty channel is refused as well, with the same log text as a negative index.
        if (index < 0 || channel.empty())
        {
            LOG_INFO("(int)chatInfoNo<0");
            return nullptr;
        }
        // Captures by reference, so channel and index must outlive the lambda's run; they do, as
        // its result is needed before this function can return.
        return fromGame(
            [&]() -> jobjectArray
            {
                // The channel picks only the dictionary: "0" with index 3 means entry 3 of
                // m_chatMsgStage, any other text with index 3 means entry 3 of mailMsgBatches. All
                // channels but "0" thus share one range of indexes.
                ValueDict* stage = channel == "0" ? ChatController::getInstance()->m_chatMsgStage
                                                  : MailController::getInstance()->mailMsgBatches;
                const CCSafeObject<ValueArray> list = stagedList(stage, index);
                if (!list)
                    return nullptr;
                LOG_INFO("chatInfoLen:%d", list->count());
                // Taken out before the conversion, which is why list is a CCSafeObject and not a
                // bare pointer. A second call with the same index gets null until a new list is
                // staged under it.
                stage->remove(static_cast<long long>(index));
                // The last argument also fixes the type: Record is deduced from the second
                // parameter of addMessage as ChatMailInfo, and toJava passes over entries that are
                // not of that class.
                return toJava(env, "com/norq/chatservice/model/MsgItem", list, addMessage);
            });
    }

    JNIEXPORT jobjectArray JNICALL Java_com_norq_chatservice_host_GameHost_getMailDataArray(JNIEnv* env,
                                                                                            jclass,
                                                                                            jint index)
    {
        LOG_INFO("getMailDataArray %d", index);
        // Checked before fromGame, so a bad index costs no work there.
        if (index < 0)
        {
            LOG_INFO("mailDataIndex<0");
            return nullptr;
        }
        return fromGame(
            [=]() -> jobjectArray
            {
                ValueDict* stage = MailController::getInstance()->mailDataBatches;
                const CCSafeObject<ValueArray> list = stagedList(stage, index);
                if (!list)
                    return nullptr;
                LOG_INFO("mailDataArr length:%d", list->count());
                // As with chat messages, the list leaves the dictionary first and is kept by the
                // local CCSafeObject until the array is built.
                stage->remove(static_cast<long long>(index));
                return toJava(env, "com/norq/chatservice/model/mail/MailData", list, addMail);
            });
    }

    JNIEXPORT jobjectArray JNICALL Java_com_norq_chatservice_host_GameHost_getUserInfoArray(JNIEnv* env,
                                                                                            jclass,
                                                                                            jint index)
    {
        return fromGame(
            [=]() -> jobjectArray
            {
                // No remove follows, so asking again with the same index gives the players again
                // for as long as the list stays staged.
                const CCSafeObject<ValueArray> list =
                    stagedList(ChatController::getInstance()->m_userInfoStage, index);
                if (!list)
                    return nullptr;
                LOG_INFO("len: %i", list->count());
                return toJava(env, "com/norq/chatservice/model/UserInfo", list, addUser);
            });
    }
}
