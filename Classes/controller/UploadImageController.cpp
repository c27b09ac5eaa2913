/*
 * Uploads the player's picture in steps joined by callbacks. onUploadImage waits for the notice
 * with the picture's path, getHeadImgBack passes that path on, and send posts the file with signed
 * JSON to the gateway. The reply ends in onLoadHeadCmd, which sends the command for the new
 * picture, or in onLoadHeadImgFail, which shows a hint. A missing key leads to the same hint
 * without a request.
 */
#include "controller/UploadImageController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCRapidXMLParser.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Ext/MD5.h"
#include "Ext/OnlyOne.h"
#include "Ext/ScalarIn.h"
#include "Ext/ZVHttpClient.h"
#include "Net/command/ProfileCommands.h"
#include "controller/LocalController.h"
#include "engine/base/Log.h"
#include "engine/files/CCFileUtils.h"

#include "engine/files/JsonItem.h"
#include "model/GlobalData.h"

#include <algorithm>

static OnlyOne<UploadImageController> instance;

namespace
{
/** Shared with the gateway. */
std::string signingKey()
{
    return CCCommonUtils::castDict(LocalController::shared()->GameXMLManager()->getObjectByKey("gateway_key"))
        ->getText("value");
}

std::string inUpperCase(std::string text)
{
    // toupper is defined for the values of unsigned char and EOF alone, so a plain char below 0
    // must not reach it.
    std::ranges::transform(text, text.begin(), [](unsigned char letter) { return std::toupper(letter); });
    return text;
}
} // namespace

UploadImageController* UploadImageController::shared()
{
    return instance.get([] { return new UploadImageController; });
}

void UploadImageController::purge()
{
    instance.end();
}

void UploadImageController::onUploadImage(int source)
{
    // The observer is added before onUploadPhoto runs, so that a notice posted during that call is
    // not missed. getHeadImgBack removes it again, which makes it good for one picture.
    CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(
        this, &UploadImageController::getHeadImgBack, FBUtilies::headImgUrl);
    GlobalData::shared()->uploadingPicture = true;
    CCCommonUtils::onUploadPhoto(player().uid, source, 1);
}

void UploadImageController::getHeadImgBack(RefObject* path)
{
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, FBUtilies::headImgUrl);
    const std::string file = textIn(path);
    if (file.empty())
        LOG_INFO("get userHead Img success, but no data get on notify");
    else
        send(file);
}

void UploadImageController::send(const std::string& file)
{
    constexpr int pictures = 1000000; // what lies above them says whether the picture is shown
    const std::string key = signingKey();
    if (key.empty())
    {
        LOG_ERROR("no key for the gateway: the picture stays here");
        onLoadHeadImgFail();
        return;
    }
    auto* request = new ZVHttpRequest;
    request->setUrl("http://" + LocalController::shared()->getServerListIp() +
                    "/gameservice/www/gateway/json.php");
    request->setRequestType(HttpRequest::post);
    request->setResponseCallback(this, &UploadImageController::onHttpRequestCompleted);
    LOG_INFO("upload file: %s", file.c_str());
    request->addHeader("Expect:");
    request->setUploadFile(CCFileUtils::shared()->getFullPath(file));

    // The gateway signs the fields in an order of its own, and reads the uid as a number.
    const std::string& uid = player().uid;
    // The remainder drops what lies above the lower six digits, and the new number is one more:
    // 2000007 gives 7 and then 8.
    const std::string number = std::to_string(player().picVer % pictures + 1);
    // The signed text joins names and values without separators, and gameuid comes before
    // photo_seq although the JSON has them the other way round. For uid 42 and number 8 it ends in
    // params0gameuid42photo_seq8. A change to the fields below needs the same change here.
    const std::string signature = inUpperCase(
        MD5(key + "data0commandNameuser/UploadPhotoparams0gameuid" + uid + "photo_seq" + number).toString());
    const std::string data = R"("data":[{"commandName":"user/UploadPhoto","params":[{"photo_seq":")" +
                             number + R"(","gameuid":)" + uid + "}]}]";
    LOG_INFO("data:%s", data.c_str());
    request->setRequestData("{" + data + R"(,"authkey":")" + signature + R"("})");
    request->setTag("UploadPhoto");
    ZVHttpClient::getInstance()->send(request);
    request->release();
}

void UploadImageController::onHttpRequestCompleted(ZVHttpClient* /*client*/, ZVHttpResponse* response)
{
    LOG_INFO("resp headers: %s", response->getResponseHeader().c_str());
    if (response->isSucceed() && parseResponseData(response->getResponseData()))
        onLoadHeadCmd();
    else
        onLoadHeadImgFail();
}

/** Whether the gateway has stored the picture. */
bool UploadImageController::parseResponseData(const std::string& text)
{
    LOG_INFO("m_sResponseData:%s", text.c_str());
    const JsonRoot root = JsonItem::parse(text);
    const JsonItem* answer = JsonItem::getItem(JsonItem::getItem(root, "response"), 0);
    // A missing status reads as -1, so an answer without one counts as a failure.
    return JsonItem::getInt(answer, "status", -1) == 1;
}

void UploadImageController::onLoadHeadCmd()
{
    (new UpdatePicCommand)->sendAndRelease();
    // The command above goes out in any case; the switch decides about the hint alone.
    if (GlobalData::shared()->pictureUploadSwitch == 0)
        hint("4100003");
}

void UploadImageController::onLoadHeadImgFail()
{
    hint("4100004");
}
