/*
 * Answers questions about the player and his device: language, switches, running speed effects,
 * version, flags, portrait addresses and the data sent to customer service. The answers are worked
 * out on each call from GlobalData, the controllers, the data tables and UserDefaults, and nothing
 * is cached here. Small static helpers hold the rules that several methods share, such as who
 * counts as Chinese or as a game master. For the help pages, showHelpShiftFAQ first reports the
 * player and then nests tags in metadata and metadata in the configuration.
 */
#include "Ext/CCCommonUtils.h"

#include "Ext/CCDevice.h"
#include "Ext/HelpshiftGlintbox.h"
#include "Ext/MD5.h"
#include "Ext/NumberLists.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "controller/UploadImageController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "model/PushSettingInfo.h"
#include "view/popup/offers/VipUtil.h"

#include <algorithm>

// Language, switches, portraits and customer service

std::string CCCommonUtils::getLanguage()
{
    // A language chosen by the player wins; the system's language counts only while none is
    // stored.
    const std::string chosen = UserDefaults::shared()->getText("preferred-language");
    return chosen.empty() ? LocalController::getLanguageFileNameBasedOnUserSystem() : chosen;
}

std::string CCCommonUtils::getLanguageByLangId(std::string code)
{
    // Looks for the part anywhere in the code, so a row with "en" matches "en_US".
    const auto codeHas = [&code](const std::string& part) { return code.find(part) != std::string::npos; };

    if (codeHas("zh_CN") || codeHas("zh-Hans") || codeHas("zh_TW") || codeHas("zh-Hant"))
        code = "zh"; // one entry for both scripts
    constexpr int firstId = 9500;
    // The ids are taken to run on from 9500 without gaps: three rows mean 9500, 9501 and 9502. A
    // gap would make rowOf look for a row that does not exist.
    const int count = static_cast<int>(rowsOf("language").size());
    for (int id = firstId; id < firstId + count; ++id)
    {
        const ValueDict* language = rowOf(id);
        const std::string part = language->getText("lang_ma");
        // The first match in id order wins, so the order of rows matters when one part is
        // contained in another. An empty part must be skipped because find would report it in any
        // code.
        if (!language->getText("mark").empty() && !part.empty() && codeHas(part))
            return language->getText("lang_id");
    }
    // Codes that match no row get this text id, so callers always have something to look up.
    return "115601";
}

std::string CCCommonUtils::getLanguageFNByLocalSN(const std::string& code)
{
    // The language id doubles as the key of the language's name in the local texts.
    return localText(getLanguageByLangId(code));
}

std::string CCCommonUtils::getMoreLanguageType(const std::string& languageCode)
{
    static const char* const codes[] = {"zh_TW", "zh_CN", "pt", "tr", "no", "ja", "nl",
                                        "it",    "de",    "es", "th", "ru", "en"};
    // The match is exact, unlike in getLanguageByLangId: "en" gives "1" but "en_US" gives an empty
    // string.
    return std::find(std::begin(codes), std::end(codes), languageCode) == std::end(codes) ? "" : "1";
}

/** Open everywhere since the servers know each other. */
bool CCCommonUtils::isServerCrossOpen()
{
    return true;
}

bool CCCommonUtils::isPushNotify(int type)
{
    const auto& settings = GlobalData::shared()->pushSettings;
    // A kind of message is on unless a setting switches it off with status 0. A type without a
    // setting, or an empty list, therefore counts as on.
    return std::none_of(settings.begin(), settings.end(),
                        [type](const PushSettingInfo* setting)
                        { return setting->type == type && setting->status == 0; });
}

/** When that kind of status item ends, in milliseconds of the world clock; 0 when none runs. */
static double speedEffectEnd(int type)
{
    const std::map<int, CCSafeObject<ValueDict>>& items = ToolController::getInstance()->m_statusItems;
    const auto item = items.find(type);
    // An entry whose dictionary is null is treated like a missing one.
    return item == items.end() || !item->second ? 0 : item->second->getDouble("endTime");
}

bool CCCommonUtils::hasSpeedEffect(int type)
{
    return speedEffectEnd(type) > WorldController::getInstance()->getTime();
}

double CCCommonUtils::getSpeedEffectTime(int type)
{
    const double end = speedEffectEnd(type);
    // Gives the seconds left: an end of 90000 at time 60000 gives 30. An effect that has run out
    // but is still listed gives a negative number, so ask hasSpeedEffect when only running ones
    // matter.
    return end ? (end - WorldController::getInstance()->getTime()) / 1000 : 0;
}

bool CCCommonUtils::isTestPlatformAndServer(const std::string& name)
{
    const std::map<std::string, int>& switches = GlobalData::shared()->testSwitches;
    const auto found = switches.find(name);
    // Only the value 1 switches it on; an unknown name is off.
    return found != switches.end() && found->second == 1;
}

bool CCCommonUtils::checkVersion(const std::string& required)
{
    const std::vector<int> wanted = numbersOf(required, ".");
    const std::vector<int> own = numbersOf(CCDevice::getVersionName(), ".");
    // Vectors compare part by part as numbers, so own version 1.10.0 satisfies 1.2.9, which a
    // comparison of the texts would deny. Unless both have exactly three parts the answer is
    // false.
    return wanted.size() == 3 && own.size() == 3 && own >= wanted;
}

static bool isGameMaster()
{
    return GlobalData::shared()->playerInfo.gmFlag == 1;
}

static bool isChinese()
{
    // Either sign is enough: the country of registration or the game language now in use.
    return GlobalData::shared()->playerInfo.regCountry == "CN" ||
           LocalController::shared()->getLanguageFileName() == "zh_CN";
}

bool CCCommonUtils::checkTaiWanFlag()
{
    // Goes by the country of registration alone; the language does not count here as it does in
    // isChinese.
    return GlobalData::shared()->playerInfo.regCountry == "CN" && !GlobalData::shared()->taiwanFlagSwitch &&
           !isGameMaster();
}

std::string CCCommonUtils::changeChinaFlag(const std::string& flag)
{
    // Value 1 of the switch swaps the flag for Chinese players, while value 2 leaves it unchanged
    // here and makes isShowFlagForChinese hide it. Game masters are exempt from both.
    const bool other =
        flag == "CN" && GlobalData::shared()->chinaFlagSwitch == 1 && !isGameMaster() && isChinese();
    return other ? "CN_2" : flag;
}

bool CCCommonUtils::isShowFlagForChinese()
{
    return GlobalData::shared()->chinaFlagSwitch != 2 || isGameMaster() || !isChinese();
}

int CCCommonUtils::getBustIdxByName(const std::string& name)
{
    // All others are of the first group.
    static const char* const second[] = {"g032", "g038", "g041", "g044"};
    static const char* const third[] = {"g007", "g012", "g045", "g046"};
    if (std::find(std::begin(second), std::end(second), name) != std::end(second))
        return 2;
    return std::find(std::begin(third), std::end(third), name) != std::end(third) ? 3 : 1;
}

bool CCCommonUtils::isUseCustomPic(int picVer)
{
    return picVer >= 1 && picVer <= 999999 && UploadImageController::shared()->getUploadImageFlag() != 0;
}

std::string CCCommonUtils::getCustomPicUrl(const std::string& uid, int picVer)
{
    if (uid.empty())
        return "";
    // The folder is the last six characters of the uid: "1234567890" gives "567890". A shorter uid
    // is used whole, since min keeps the subtraction from going below zero.
    const std::string folder = uid.substr(uid.size() - std::min<size_t>(uid.size(), 6));
    // The version is part of the hashed name, so a new picture gets a new address and an old
    // cached one is not shown for it.
    return "http://" + LocalController::shared()->getServerListIp() + "/avatar/" + folder + "/" +
           MD5(uid + "_" + std::to_string(picVer)).toString() + ".png";
}

std::string CCCommonUtils::getShakePicUrl(const std::string& name)
{
    // The folder is "000" plus the fifth to seventh characters: "abcd123x" gives "000123". The
    // start is capped at the length because substr throws when it lies beyond the end; a name of
    // four characters or fewer gives just "000".
    return "000" + name.substr(std::min<size_t>(name.size(), 4), 3) + "/" + MD5(name).toString() + ".jpg";
}

void CCCommonUtils::onUploadPhoto(const std::string& uid, int a, int b)
{
    CCDevice::onUploadPhoto(wholeOf(uid), a, b);
}

ValueDict* CCCommonUtils::getHelpShiftDefaultMeta()
{
    ValueDict* meta = ValueDict::create();
    meta->set("VersionName", CCDevice::getVersionName());
    meta->set("VersionCode", CCDevice::getVersionCode());
    return meta;
}

ValueArray* CCCommonUtils::getHelpShiftDefaultTags()
{
    GlobalData* game = GlobalData::shared();
    const PlayerInfo& player = game->playerInfo;
    ValueArray* tags = ValueArray::create();
    // Up to 499 points the level is 0 without asking VipUtil.
    tags->add(format("VIP %d", player.vipPoints <= 499 ? 0 : VipUtil::getVipLevel(player.vipPoints)));
    // A total of 0 adds no tag, 1 to 6000000 adds "paid", and more adds "whale".
    if (player.payTotal > 0)
        tags->add(player.payTotal > 6000000 ? "whale" : "paid");
    tags->add(format("s%d", player.serverId));
    if (game->isXiaoMiPlatForm())
        tags->add("mi");
    else
        tags->add(game->publishChannel == "market_global" ? "google" : game->publishChannel);
    return tags;
}

void CCCommonUtils::showHelpShiftFAQ()
{
    GlobalData* game = GlobalData::shared();
    const PlayerInfo& player = game->playerInfo;
    GameController::getInstance()->platformCollectUserInfo(player.uid, player.name,
                                                           std::to_string(player.level));

    ValueDict* meta = getHelpShiftDefaultMeta();
    // The tags travel inside the metadata under their own key, not beside it in the configuration.
    meta->set("hs-tags", getHelpShiftDefaultTags());
    ValueDict* configuration = ValueDict::create();
    configuration->set("hs-custom-metadata", meta);
    HelpshiftGlintbox::showFAQs(configuration);
}

// The service opens none of these any more; old buttons still ask for them.

void CCCommonUtils::showHelpShiftFAQ(const std::string& /*section*/) {}

void CCCommonUtils::showHelpShiftSingleFAQ(const std::string& /*faqId*/) {}

void CCCommonUtils::showBanHelpShift() {}

void CCCommonUtils::sendHelpshiftLog() {}
