/*
 * Makes, but does not send, the POST request that has a web service translate a text: the address
 * comes from the settings at each call, the language and the escaped text go into the body.
 */
#include "Ext/WebTranslation.h"

#include "Ext/CCRapidXMLParser.h"
#include "controller/LocalController.h"
#include "engine/base/Log.h"
#include "engine/http/HttpRequest.h"

/** From the settings, which also have the key where the service wants one. */
static std::string serviceUrl()
{
    CCRapidXMLParser* config = LocalController::shared()->GameXMLManager();
    const ValueDict* address = config ? config->getObjectByKey("translate_addr") : nullptr;
    // Without settings or this entry the URL is empty; the request is made all the same.
    if (!address)
        return "";
    std::string url = address->getText("url");
    if (url.empty())
        url = "http://" + address->getText("ip") + ":" + address->getText("port") + "/translate";
    LOG_INFO("change URL: %s", url.c_str());
    // The key is added after the log line, so that line does not show it.
    const std::string key = address->getText("key");
    return key.empty() ? url : url + "?key=" + HttpRequest::escape(key);
}

HttpRequest* newTranslationRequest(const std::string& text, const std::string& tag)
{
    auto* request = new HttpRequest;
    request->setUrl(serviceUrl());
    request->setRequestType(HttpRequest::post);
    request->setRequestData("client=t&sl=auto&tl=" + LocalController::shared()->getLanguageFileName() +
                            "&dt=t&ie=UTF-8&oe=UTF-8&source=btn&q=" + HttpRequest::escape(text));
    request->setTag(tag);
    return request;
}
