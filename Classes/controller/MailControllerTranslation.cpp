/*
 * Translates what other players wrote, in two independent ways. The game server gets one request
 * for the stored conversations, and its answer is matched to the messages by uid. The web service
 * takes single messages from a queue, one at a time: addLocalTranslate starts the chain,
 * translateNext picks a message, localTranslate sends it, and onMailLocalTranslate stores the
 * answer and calls translateNext again. The message in work and its request are shared state that
 * shows whether the chain is busy and which answer belongs to it.
 */
#include "controller/MailController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Joined.h"
#include "Ext/WebTranslation.h"
#include "Net/command/MailReadCommands.h"
#include "controller/ChatController.h"
#include "engine/base/Log.h"
#include "engine/http/HttpClient.h"
#include "engine/http/HttpRequest.h"
#include "engine/http/HttpResponse.h"
#include "model/GlobalData.h"
#include "model/MailDialogInfo.h"
#include "model/MailInfo.h"
#include "model/StoredMails.h"

#include <map>

// What players write to each other stays out of the log.

namespace
{
bool isFromAnother(int type)
{
    return type == MailType::received || type == MailType::toAlliance || type == MailType::moderatorReceived;
}
} // namespace

// By the game server

void MailController::initTranslateMails()
{
    // When translation is switched off the method returns without setting the flag, so a later
    // call can still send the request.
    if (!GlobalData::shared()->chatTranslateOn || m_translateRequested)
        return;
    std::vector<std::string> messageUids;
    std::vector<std::string> threadUids;
    for (const MailInfo* thread : storedMails())
    {
        if (thread->tabType != MailFolder::persons && thread->tabType != MailFolder::moderator)
            continue;
        // Comparing the size before and after tells whether this conversation added a message; one
        // that did not is left out of the thread list.
        const size_t before = messageUids.size();
        for (const MailDialogInfo* message : thread->messages())
            if (isFromAnother(message->type))
                messageUids.push_back(message->uid);
        if (messageUids.size() > before)
            threadUids.push_back(thread->uid);
    }
    if (!messageUids.empty())
        (new MailDialogTranslateCommand(joined(messageUids, ","), joined(threadUids, ",")))->sendAndRelease();
    // Set even if there was nothing to send, so later calls do not search the conversations again
    // while it stays set.
    m_translateRequested = true;
}

void MailController::backInitTranslateMails(ValueArray* result, const std::string& threadUids)
{
    // Points into the result, which must stay alive until the messages are filled in. If a uid
    // comes twice, the later entry counts.
    std::map<std::string, const ValueDict*> translations;
    for (const ValueDict* entry : recordsOf(result))
    {
        // An entry that lacks either field is ignored, and its message stays as it was.
        if (!entry->has("translationMsg") || !entry->has("originalLang"))
            continue;
        translations[entry->getText("uid")] = entry;
        LOG_INFO("_____,%s", entry->getText("originalLang").c_str());
    }
    for (const std::string& threadUid : CCCommonUtils::splitString(threadUids, ","))
    {
        const MailInfo* thread = storedMail(threadUid);
        if (!thread)
            continue;
        for (MailDialogInfo* message : thread->messages())
        {
            // Extracting takes the entry out of the map, so each translation is applied to one
            // message.
            if (const auto translation = translations.extract(message->uid))
            {
                message->translationMsg = translation.mapped()->getText("translationMsg");
                message->originalLang = translation.mapped()->getText("originalLang");
            }
        }
    }
}

// By the web service

void MailController::addLocalTranslate(MailDialogInfo* message)
{
    if (!message || !message->translationMsg.empty())
        return;
    m_translateQueue->add(message);
    // If a message is already in work, the new one waits until the answer handler moves the queue
    // on.
    if (!m_translatingDialog)
        translateNext();
}

void MailController::translateNext()
{
    m_translatingDialog = static_cast<MailDialogInfo*>(m_translateQueue->first());
    // Forgetting the old request here means that a late answer to it no longer matches in
    // onMailLocalTranslate.
    m_translateRequest = nullptr;
    if (!m_translatingDialog)
        return;
    m_translateQueue->removeAt(0);
    localTranslate();
}

void MailController::localTranslate()
{
    if (!m_translatingDialog)
        return;
    ChatController::getInstance()->callQMApiForGoogleTranslate();
    HttpRequest* request = newTranslationRequest(m_translatingDialog->contents, "mail_translate_request");
    request->setResponseCallback(this, &MailController::onMailLocalTranslate);
    // Noted before sending, because the callback compares the answer's request with this one.
    m_translateRequest = request;
    HttpClient::shared()->send(request);
    request->release();
}

void MailController::onMailLocalTranslate(HttpClient* /*client*/, HttpResponse* response)
{
    // Another request's answer is for the account that has logged out.
    if (!m_translatingDialog || !response || response->getHttpRequest() != m_translateRequest)
        return;
    if (const std::string& tag = m_translateRequest->getTag(); !tag.empty())
        LOG_INFO("%s completed", tag.c_str());
    LOG_INFO("response code: %d", response->getResponseCode());
    if (response->isSucceed())
    {
        const std::string& reply = response->getResponseData();
        LOG_INFO("translate result: %d", static_cast<int>(reply.size()));
        ChatController::getInstance()->getTranslateInfo(reply, m_translatingDialog->originalLang,
                                                        m_translatingDialog->translationMsg);
        // If the reply yields no translation, the original text is shown.
        m_translatingDialog->showOriginal = m_translatingDialog->translationMsg.empty();
        post(conversationChange);
    }
    else
        LOG_INFO("response failed!\nerror buffer: %s", response->getErrorText().c_str());
    // Goes on after a failure too, or the queue would stall. The failed message is not put back,
    // but as its translation is still empty, addLocalTranslate will accept it again.
    translateNext();
}
