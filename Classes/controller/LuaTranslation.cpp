/*
 * Asks a web service to translate a text and hands the result to the chat or to a tip. translate
 * gets address and parameters from the script function getTranslateLink and sends the request;
 * onTranslate tries again after a timeout or passes the reply to onTranslateBack, which lets
 * praseTranslateMsg read it. The request object carries text, language, attempt and type through
 * the round trip, so nothing about it is kept in LuaController.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "controller/LuaController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/http/HttpClient.h"
#include "engine/http/HttpRequest.h"
#include "engine/http/HttpResponse.h"
#include "engine/script/ScriptEngine.h"
#include "view/popup/lord/QJSupermanTip.h"

#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

// Translation by a service on the web. The scripts know how to ask it and how to read its answer.

namespace
{
// Counts the first try, so attempts 0, 1 and 2 are sent, and a timeout of the last one ends the
// matter without a result.
constexpr int mostAttempts = 3;
constexpr int transferSeconds = 2;

struct Translation : HttpRequest
{
    std::string text;
    std::string language;
    int attempt = 0;
    int type = 0;
};

std::string recordOf(const std::string& language, const std::string& source, const std::string& translated)
{
    rapidjson::StringBuffer text;
    rapidjson::Writer<rapidjson::StringBuffer> writer(text);
    writer.StartObject();
    for (const auto& [key, value] :
         {std::pair("originalLang", &language), {"originalMsg", &source}, {"translatedMsg", &translated}})
    {
        writer.Key(key);
        // The writer escapes quotes and control characters, so a message that contains them does
        // not break the record.
        writer.String(value->data(), static_cast<rapidjson::SizeType>(value->size()));
    }
    writer.EndObject();
    return text.GetString();
}
} // namespace

std::string LuaController::encodeUrl(const std::string& text)
{
    constexpr const char* digits = "0123456789ABCDEF";
    std::string url;
    for (const char letter : text)
    {
        // Where char is signed, these bytes would be negative without the cast and fail the test.
        // Byte 0xC3 becomes %C3. Other characters, "&" and "=" among them, pass unchanged, so the
        // separators of a finished query survive.
        const auto byte = static_cast<unsigned char>(letter);
        if (byte >= 0x80)
            url += {'%', digits[byte >> 4], digits[byte & 15]};
        else if (letter == ' ')
            url += "%20";
        else
            url += letter;
    }
    return url;
}

/** No pack translates chat messages so far. */
bool LuaController::canTranslate() const
{
    return false;
}

void LuaController::setTranslateMark()
{
    if (canTranslate())
        ChatServiceGlintbox::postTranslateByLuaStart();
}

void LuaController::translate(const std::string& text, const std::string& language, int attempt, int type)
{
    const auto answer = callScript("getTranslateLink", {getLuaPath(), text, language, attempt}, 4);
    const std::string agent = answer[0].text();
    const std::string link = answer[1].text();
    const std::string parameters = answer[2].text();
    // The script declines by leaving both empty; no request is sent and no result follows.
    if (link.empty() && parameters.empty())
        return;

    auto* request = new Translation;
    request->text = text;
    request->language = language;
    request->attempt = attempt;
    request->type = type;
    request->setTag("translation");
    if (answer[3].text() == "get")
        request->setUrl(encodeUrl(link + "?" + parameters));
    else
    {
        request->setUrl(encodeUrl(link));
        request->setRequestType(HttpRequest::post);
        request->setRequestData(encodeUrl(parameters));
    }
    request->setRedirected(true);
    request->setTimeout(transferSeconds);
    request->addHeader("User-Agent: " + agent);
    request->setResponseCallback(this, &LuaController::onTranslate);
    HttpClient::shared()->send(request);
    // Gives up the reference that came with new. The client has to hold its own, because
    // onTranslate reads the request back from the response.
    request->release();
}

void LuaController::onTranslate(HttpClient* /*client*/, HttpResponse* response)
{
    const auto* request = static_cast<Translation*>(response->getHttpRequest());
    if (response->isTimedOut())
    {
        LOG_WARN("curl is error");
        // The raised attempt goes to the script, which can then choose another link. Errors other
        // than a timeout are not retried.
        if (request->attempt + 1 < mostAttempts)
            translate(request->text, request->language, request->attempt + 1, request->type);
    }
    else if (response->getErrorText().empty())
        onTranslateBack(response->getResponseData(), request->text, request->type);
}

void LuaController::onTranslateBack(const std::string& reply, const std::string& source, int type)
{
    const auto answer = callScript("praseTranslateMsg", {getLuaPath(), reply}, 3);
    const std::string translated = answer[0].text();
    // The third value serves just as a sign: if the script leaves it empty, nothing is posted.
    if (source.empty() || answer[2].text().empty() || translated.empty())
        return;
    if (type == TRANSLATE_SUPERMAN)
    {
        ValueArray* texts = ValueArray::create();
        // The order matters to receivers: the source is at 0, the translation at 1.
        texts->add(source);
        texts->add(translated);
        post(QJSupermanTip::translated, texts);
    }
    else
        ChatServiceGlintbox::postTranslatedResult(recordOf(answer[1].text(), source, translated));
}
