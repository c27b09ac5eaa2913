/*
 * Translates chat messages one at a time through a web service, and gives the chat service the
 * list of languages switched off for translation. The queue holds a type and an id, not a pointer,
 * so a message may vanish while it waits. Its front entry is the one being asked for:
 * translateNext leaves it there, localTranslate sends the request, and onLocalTranslate takes it
 * out, stores the text, posts the update and calls translateNext again. m_translateRequest tells
 * which answer belongs to that entry.
 */
#include "controller/ChatController.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Joined.h"
#include "Ext/WebTranslation.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "engine/base/Log.h"
#include "engine/files/JsonItem.h"
#include "engine/files/UserDefaults.h"
#include "engine/http/HttpClient.h"
#include "engine/http/HttpRequest.h"
#include "engine/http/HttpResponse.h"

// What players write to each other stays out of the log.

void ChatController::addLocalTranslate(const ChatInfo* message)
{
    if (!message || !message->translationMsg.empty())
        return;
    m_translateQueue.push_back({message->type, message->id});
    // A size of 1 means that nothing was under way, so the chain has to be started here. With more
    // entries, the answer to the running request reaches this one through translateNext.
    if (m_translateQueue.size() == 1)
        translateNext();
}

/** Messages that are gone by now, or were asked for twice, are passed over. */
void ChatController::translateNext()
{
    // Cleared first, so that with an empty queue no request counts as the running one.
    m_translateRequest = nullptr;
    while (!m_translateQueue.empty())
    {
        const auto [type, id] = m_translateQueue.front();
        if (const ChatInfo* message = find(type, id); message && message->translationMsg.empty())
        {
            // The entry stays at the front until its answer comes. Popping it here would let
            // addLocalTranslate see an empty queue and start a second request beside this one.
            localTranslate(*message);
            return;
        }
        m_translateQueue.pop_front();
    }
}

void ChatController::localTranslate(const ChatInfo& message)
{
    callQMApiForGoogleTranslate();
    HttpRequest* request = newTranslationRequest(message.msg, "chat_translate_request");
    request->setResponseCallback(this, &ChatController::onLocalTranslate);
    // Set before sending, because onLocalTranslate compares the answer's request with it.
    m_translateRequest = request;
    HttpClient::shared()->send(request);
    request->release();
}

void ChatController::onLocalTranslate(HttpClient* /*client*/, HttpResponse* response)
{
    // Another request's answer is for the account that has logged out.
    if (m_translateQueue.empty() || !response || response->getHttpRequest() != m_translateRequest)
        return;
    LOG_INFO("%s completed", m_translateRequest->getTag().c_str());
    LOG_INFO("response code: %d", response->getResponseCode());
    // A copy, not a reference: type and id are still needed after the entry is popped. Since the
    // entry goes before the outcome is looked at, a failed request is not repeated and can't block
    // the queue.
    const auto [type, id] = m_translateQueue.front();
    m_translateQueue.pop_front();
    if (!response->isSucceed())
        LOG_INFO("response failed!\nerror buffer: %s", response->getErrorText().c_str());
    else if (ChatInfo* message = find(type, id))
    {
        const std::string& reply = response->getResponseData();
        // The length stands in for the text, which must not be logged.
        LOG_INFO("translate result: %d", static_cast<int>(reply.size()));
        std::string translation;
        getTranslateInfo(reply, message->originalLang, translation);
        message->setTranslation(translation);
        message->isShowOriginal = false;
        post(updated);
    }
    translateNext();
}

/** As the service has written it, with "\n" for a line break. */
static std::string unescaped(const std::string& text)
{
    // Wrapping the text as the one string of a JSON list leaves the escapes to the parser.
    const JsonItem::Root parsed = JsonItem::parse("[\"" + text + "\"]");
    return JsonItem::asText(JsonItem::getItem(parsed, 0), text);
}

/**
 * The service answers with nested lists that have gaps, which no JSON reader takes:
 *
 *     [[["Bonjour ","Hello ","",""],["le monde","world","",""]],,"en",,,,1]
 *
 * Where a sentence ends with a number, `,,,1]`, the language stays unknown.
 */
void ChatController::getTranslateInfo(const std::string& reply, std::string& sourceLanguage,
                                      std::string& translation)
{
    constexpr size_t opening = 4; // [[["
    constexpr std::string_view beforeLanguage = "\"]],,\"";
    constexpr std::string_view betweenSentences = "],[\"";
    constexpr std::string_view afterSentence = "\",\"";
    constexpr size_t none = std::string::npos;
    sourceLanguage.clear();
    translation.clear();
    // In the example the last four commas follow "en", and the text is cut there. Without them
    // rfind gives npos, so the position of the last character wins. An empty reply gives 0 and
    // ends at the next check, with both results already cleared.
    const size_t end = std::min(reply.rfind(",,,,"), reply.empty() ? 0 : reply.size() - 1);
    if (end <= opening)
        return;
    const std::string content = reply.substr(opening, end - opening);

    // Searched from the back, as the language follows the last sentence. If a number precedes the
    // brackets, as in Hola","Hi",,,1]],,"en" then nothing is found and the last six characters,
    // here ,,"en" are cut off instead. languageBegin then lies at the end or beyond, so the
    // language stays empty.
    size_t sentencesEnd = content.rfind(beforeLanguage);
    if (sentencesEnd == none)
        sentencesEnd = std::max(content.size(), beforeLanguage.size()) - beforeLanguage.size();
    const size_t languageBegin = sentencesEnd + beforeLanguage.size();
    if (languageBegin < content.size())
        sourceLanguage = content.substr(languageBegin, content.size() - languageBegin - 1);
    LOG_INFO("translate org lang: %s", sourceLanguage.c_str());

    const std::string sentences = content.substr(0, sentencesEnd);
    std::vector<std::string> translated;
    for (size_t begin = 0; begin < sentences.size();)
    {
        // The last section has no separator after it and runs to the end; begin then lies past the
        // end and the loop stops. A section starts behind its opening quote, so le monde","world"
        // yields le monde, the part before the first separator.
        const size_t next = std::min(sentences.find(betweenSentences, begin), sentences.size());
        const std::string section = sentences.substr(begin, next - begin);
        if (const size_t length = section.find(afterSentence); length != none)
            translated.push_back(unescaped(section.substr(0, length)));
        begin = next + betweenSentences.size();
    }
    translation = joined(translated, " ");
}

void ChatController::callQMApiForGoogleTranslate()
{
    // Reports the target language before each translation request; without a language name nothing
    // is sent.
    const std::string language = LocalController::shared()->getLanguageFileName();
    if (!language.empty())
        GameController::callQMApi("action=Google_Translate_TargetLang." + language);
}

void ChatController::setDisableTranslateLang()
{
    // As the settings and as the window name them
    constexpr const char* languages[][2] = {
        {"en", "en"}, {"zh-Hans", "zh-CN"}, {"zh-Hant", "zh-TW"}, {"es", "es"}, {"fr", "fr"}, {"pt", "pt"},
        {"de", "de"}, {"ru", "ru"},         {"ko", "ko"},         {"it", "it"}, {"da", "da"}, {"el", "el"},
        {"fi", "fi"}, {"ja", "ja"},         {"nl", "nl"},         {"pl", "pl"}, {"sv", "sv"}, {"th", "th"},
        {"tr", "tr"}, {"vi", "vi"},         {"ms", "ms"}};
    std::vector<std::string> disabled;
    // A setting counts by being non-empty, whatever its value. With en and zh-Hans set, the list
    // becomes en|zh-CN, in the order of the table.
    for (const auto& [code, windowCode] : languages)
        if (!UserDefaults::shared()->getText(std::string("LanguageTranslation.set.") + code).empty())
            disabled.emplace_back(windowCode);
    const std::string list = joined(disabled, "|");
    LOG_HERE("disableLang %s:", list.c_str());
    ChatServiceGlintbox::setDisableLang(list);
}
