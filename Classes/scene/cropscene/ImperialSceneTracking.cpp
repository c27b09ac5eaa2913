#include "BuildSettings.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCDevice.h"
#include "Ext/Everyday.h"
#include "Ext/MD5.h"
#include "Net/command/AccountCommands.h"
#include "engine/base/Log.h"
#include "engine/http/HttpClient.h"
#include "engine/http/HttpRequest.h"
#include "engine/http/HttpResponse.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ImperialScene.h"

#include <cctype>
#include <vector>

// What advertising partners are told. The replies are only logged.

namespace
{
/** The account keeps the advertising id in capitals from the first report on. */
std::string hashedDevice()
{
    std::string& id = GlobalData::shared()->gaid;
    for (char& letter : id)
        letter = static_cast<char>(std::toupper(static_cast<unsigned char>(letter)));
    return MD5(id).toString();
}
} // namespace

void ImperialScene::recordGaid()
{
    std::string& id = GlobalData::shared()->gaid;
    if (!id.empty())
        return;
    id = CCDevice::getGaid();
    LOG_INFO("idfa");
    (new UserBindGaidCommand(id))->sendAndRelease();
    trackDBM();
}

/** An operator without such a partner has no address of his. */
void ImperialScene::track(const std::string& address)
{
    if (address.empty())
        return;
    auto* request = new HttpRequest;
    request->setUrl(address);
    request->setRequestType(HttpRequest::get);
    request->setResponseCallback(this, &ImperialScene::onTrackResponse);
    HttpClient::shared()->setTimeoutForConnect(10);
    HttpClient::shared()->send(request);
    request->release();
}

void ImperialScene::trackDBM()
{
    hashedDevice();
    if (!GlobalData::isGoogle())
        return;
    LOG_INFO("DBM track URL: %s", BuildSettings::dbmUrl);
    track(BuildSettings::dbmUrl);
}

void ImperialScene::trackTencent()
{
    const std::string record = CCCommonUtils::format("muid=%s&conv_time=%ld", hashedDevice().c_str(),
                                                     static_cast<long>(serverTime()));
    const std::string data =
        record + "&sign=" + UrlEncode(MD5(std::string(BuildSettings::tencentSignKey)).toString());
    std::vector<char> scrambled(data.size());
    if (!simple_xor(data, BuildSettings::tencentScrambleKey, scrambled.data()))
        return;
    CCDevice::base64Encode(scrambled.data(), scrambled.size());
    LOG_INFO("Tencent track URL: %s", BuildSettings::tencentUrl);
    track(BuildSettings::tencentUrl);
}

std::string ImperialScene::UrlEncode(const std::string& text)
{
    std::string encoded;
    for (const char letter : text)
    {
        const auto byte = static_cast<unsigned char>(letter);
        if (byte == ' ')
            encoded += '+';
        else if (byte < 0x80 && (std::isalnum(byte) || std::string("-_.~").find(letter) != std::string::npos))
            encoded += letter;
        else
            encoded += CCCommonUtils::format("%%%02X", byte);
    }
    return encoded;
}

bool ImperialScene::simple_xor(const std::string& text, const std::string& key, char* output)
{
    if (!output || text.empty() || key.empty())
        return false;
    for (size_t i = 0; i < text.size(); ++i)
        output[i] = static_cast<char>(text[i] ^ key[i % key.size()]);
    return true;
}

void ImperialScene::onTrackResponse(HttpClient* /*client*/, HttpResponse* response)
{
    LOG_INFO("response code: %d", response->getResponseCode());
    if (response->isSucceed())
        LOG_INFO("track response %s", response->getResponseData().c_str());
    else
        LOG_INFO("response failed!\nerror buffer: %s", response->getErrorText().c_str());
}
