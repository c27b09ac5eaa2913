/*
 * Sends the player's milestone texts to the gateway as a signed JSON request and shares the
 * picture whose address comes back. A tap on the share button leads to getImgUrl, which joins,
 * encodes and signs the texts and puts up the wait interface; onHttpRequestCompleted takes it down
 * and reads the reply through parseResponseData. It depends on m_shareTexts and m_lang, which are
 * filled while the timeline is built.
 */
#include "view/popup/events/AnniversaryInfoView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCRapidXMLParser.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Ext/MD5.h"
#include "Ext/ZVHttpClient.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "engine/files/JsonItem.h"
#include "model/GlobalData.h"

#include <algorithm>
#include <cctype>

// The gateway paints the player's milestones into a picture, whose address is shared.

namespace
{
const ValueDict* setting(const char* id)
{
    CCRapidXMLParser* config = LocalController::shared()->GameXMLManager();
    return CCCommonUtils::castDict(config ? config->getObjectByKey(id) : nullptr);
}

// Joins names and values without separators, in a fixed order that differs from the one in the
// request body. Uid 7, language en and text a+b end in "params0gameuid7langentexta+b". The text
// must be the encoded one that is sent, or digest and body no longer agree.
std::string signatureOf(const std::string& uid, const std::string& language, const std::string& text)
{
    std::string digest =
        MD5(setting("gateway_key")->getText("value") + "data0commandNameuser/CreateShareImage" + "params0" +
            "gameuid" + uid + "lang" + language + "text" + text)
            .toString();
    // Taken as unsigned char because toupper is undefined for negative values.
    std::ranges::transform(digest, digest.begin(), [](unsigned char digit) { return std::toupper(digit); });
    return digest;
}
} // namespace

void AnniversaryInfoView::fbShare(RefObject* /*sender*/, unsigned /*event*/)
{
    getImgUrl();
}

void AnniversaryInfoView::getImgUrl()
{
    GameController::getInstance()->showWaitInterface();
    // There are three bars whatever happened, so each text keeps its position: with only the first
    // and third present the result is "A||C|".
    std::string joined = m_shareTexts[0];
    for (size_t i = 1; i < m_shareTexts.size(); ++i)
        joined += "|" + m_shareTexts[i];
    const std::string text = UrlEncode(CCCommonUtils::StringReplace(joined, "\n", ""));
    const std::string uid = player().uid;

    // The uid stands without quotes, so it has to be a number for the JSON to be valid.
    const std::string data = R"("data":[{"commandName":"user/CreateShareImage","params":[{"lang":")" +
                             m_lang + R"(","text":")" + text + R"(","gameuid":)" + uid + "}]}]";
    LOG_INFO("data:%s", data.c_str());
    auto* request = new ZVHttpRequest;
    const ValueDict* address = setting("gateway_addr");
    request->setUrl("http://" + address->getText("ip") + ":" + address->getText("port") +
                    "/gameservice/www/gateway/json.php");
    request->setRequestType(HttpRequest::post);
    request->setResponseCallback(this, &AnniversaryInfoView::onHttpRequestCompleted);
    request->setRequestData("{" + data + R"(,"authkey":")" + signatureOf(uid, m_lang, text) + "\"}");
    request->setTag("CreateShareImage");
    ZVHttpClient::getInstance()->send(request);
    // Gives up the reference that came with new; the request is not used here afterwards.
    request->release();
}

std::string AnniversaryInfoView::UrlEncode(const std::string& text)
{
    return CCCommonUtils::replaceString(HttpRequest::escape(text), "%20", "+");
}

void AnniversaryInfoView::onHttpRequestCompleted(ZVHttpClient* /*client*/, ZVHttpResponse* response)
{
    // Comes before the early returns, so that a missing or failed response also ends the waiting.
    GameController::getInstance()->removeWaitInterface();
    if (!response)
    {
        LOG_ERROR("http response NULL");
        return;
    }
    LOG_HERE("resp headers: %s", response->getResponseHeader().c_str());
    if (!response->isSucceed())
        return;
    const std::string url = parseResponseData(response->getResponseData())->getText("img_url");
    LOG_INFO("imgUrl:%s", url.c_str());
    FBUtilies::fbSharePhotosByUrl(url, localText("150015"));
}

// Never gives null. Only a status of 1 in the first element of "response" counts as success; an
// absent status reads as -1 and ends, like an empty reply, in the error entries.
ValueDict* AnniversaryInfoView::parseResponseData(const std::string& reply)
{
    LOG_INFO("m_sResponseData:%s", reply.c_str());
    if (reply.empty())
        LOG_INFO("通信成功，但未返回任何数据。");
    const JsonRoot root = JsonItem::parse(reply);
    if (!root && !reply.empty())
        LOG_INFO("parse json error: data: %s", reply.c_str());
    ValueDict* result = ValueDict::create();
    const JsonItem* first = JsonItem::getItem(JsonItem::getItem(root, "response"), 0);
    if (JsonItem::getInt(first, "status", -1) == 1)
    {
        result->set("img_url", JsonItem::getText(JsonItem::getItem(first, "data"), "img_url"));
        return result;
    }
    result->set("errorCode", "-1");
    result->set("errorMsg", "Invalid Response data!");
    return result;
}
