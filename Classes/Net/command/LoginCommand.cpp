/*
 * Builds the log-in request from the saved account, the device and the shared data, and works
 * through the reply. `refuses` looks at the error first and may end the handling. Otherwise the
 * versions and the pack data are stored, the callback runs, the mark of the log-out is cleared and
 * "LoginSucess" is posted. The current scene matters twice: in a running game a refusal resets the
 * client, and a success renews the log-in data.
 */
#include "Net/command/LoginCommand.h"

#include "BuildSettings.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCDevice.h"
#include "Ext/CCRapidXMLParser.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/MD5.h"
#include "Net/LogInData.h"
#include "Net/NetController.h"
#include "Net/command/LogoutCommand.h"
#include "controller/DynamicResourceController.h"
#include "controller/GameController.h"
#include "controller/GmController.h"
#include "controller/LocalController.h"
#include "controller/LuaController.h"
#include "controller/SceneController.h"
#include "engine/action/CallActions.h"
#include "engine/base/Log.h"
#include "engine/files/UserDefaults.h"
#include "engine/platform/View.h"
#include "engine/script/ScriptEngine.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/YesNoDialog.h"

LoginCommand::LoginCommand(int, bool) : CommandBase("login")
{
    GlobalData* global = GlobalData::shared();
    UserDefaults* saved = UserDefaults::shared();
    const std::string gameUid = saved->getText("game_uid");
    // No saved account: at the first start, or after `refuses` has emptied the entry. Then the
    // request also describes the device. The screen is written with six decimals, such as
    // "1080.000000*1920.000000".
    if (gameUid.empty())
    {
        const Size frame = View::shared()->getFrameSize();
        char screen[64];
        snprintf(screen, sizeof screen, "%f*%f", frame.width, frame.height);
        putParam("country", 1);
        putParam("mt", CCDevice::getHandSetInfo());
        putParam("phone_screen", screen);
        putParam("platform", "1");
        putParam("gcmRegisterId", global->gcmRegisterId);
    }
    putParam("phoneDevice", saved->getText("phoneDevice"));
    const std::string deviceUid = CCDevice::getDeviceUid();
    putParam("deviceId", deviceUid);
    saved->setText("device_uid", deviceUid);
    // The digest covers `cmdBaseTime`, read back from the command's own data, then the salt, then
    // `gameUid`, in that order. The same `gameUid` must also be sent below, or the digest wouldn't
    // fit the request.
    putParam("SecurityCode",
             MD5(getData()->getText("cmdBaseTime") + BuildSettings::loginSalt + gameUid).toString());
    putParam("googlePlay", CCDevice::getAccountInfo());
    putParam("isHDLogin", CCCommonUtils::isPad() ? "1" : "0");
    putParam("pf", global->publishChannel);
    putParam("pfId", global->platformUid);
    putParam("parseRegisterId", global->parseRegisterId);
    putParam("fromCountry", global->fromCountry);
    putParam("gameUid", gameUid);
    putParam("uuid", saved->getText("account_uuid"));
    putParam("appVersion", CCDevice::getVersionName());
    putParam("lang", CCCommonUtils::getLanguage());
    putParam("serverId", saved->getText("server_id"));
    putParam("gmLogin", GmController::getInstance()->m_gmLogin);
    putParam("packageName", saved->getText("android_packageName"));
    putParam("deviceLang", getLanguage());
}

/** The server's id of the device's language; the last record that fits wins, so "zh_TW" stands after "zh". */
std::string LoginCommand::getLanguage()
{
    constexpr int firstId = 9500;
    const ValueDict* languages = LocalController::shared()->DBXMLManager()->getGroupByKey("language");
    const std::string& deviceLanguage = GlobalData::shared()->language;
    std::string language;
    std::string fallback;
    // Ids are tried from 9500 upwards, as many as the group has records: with 3 records 9500, 9501
    // and 9502. A missing id is skipped but uses up a step, so the ids must follow each other
    // without gaps for the last ones to be reached.
    for (int i = 0; i < languages->count(); ++i)
    {
        const ValueDict* record = languages->getDict(std::to_string(firstId + i));
        if (!record)
            continue;
        const std::string part = record->getText("lang_ma");
        const std::string id = record->getText("lang_id");
        LOG_INFO("%s %s %d", part.c_str(), id.c_str(), record->getInt("mark"));
        // An empty text would be found in every language, so it is sorted out first. Its record
        // serves when no other fits.
        if (part.empty())
            fallback = id;
        else if (deviceLanguage.find(part) != std::string::npos)
            language = id;
        LOG_INFO("langId %s", language.c_str());
    }
    return language.empty() ? fallback : language;
}

void LoginCommand::setDefaultUserName()
{
    // The constructor reads the same entry by itself, so the request doesn't depend on this call.
    m_userName = UserDefaults::shared()->getText("game_uid");
}

/** The connection has been lost and found again behind a running game. */
static bool isInGame()
{
    return SceneController::getInstance()->currentSceneId != SceneController::sceneLoading;
}

bool LoginCommand::handleRecieve(ValueDict* reply)
{
    LOG_INFO("LoginCommand::handleRecieve");
    if (!checkCmd(reply))
        return false;
    LOG_INFO("login success");
    ValueDict* params = paramsOf(reply);
    // Must stand before anything is stored: a refused log-in leaves the versions and the pack data
    // as they were. The reply still counts as handled.
    if (refuses(params->getText("errorMessage")))
        return true;

    GlobalData* global = GlobalData::shared();
    // The type counts only together with an address. Without one it goes back to 0, so that the
    // value of an earlier log-in doesn't stay in force.
    global->updateType = params->read("downloadurl", global->updateUrl) ? params->getInt("updateType") : 0;
    global->xmlVersion = params->getText("xmlVersion");
    global->serverVersion = params->getText("serverVersion");
    LOG_INFO("downloadurl = %s", global->updateUrl.c_str());
    LOG_INFO("xmlVersion server = %s", global->xmlVersion.c_str());
    LOG_INFO("serverVersion = %s", global->serverVersion.c_str());

    LuaController* scripts = LuaController::getInstance();
    // An empty version leaves the known one in place, while `xmlVersion` and `serverVersion` above
    // are overwritten in any case.
    if (const std::string version = params->getText("luaVersion"); !version.empty())
        scripts->m_serverVersion = version;
    params->read("luaCode", scripts->m_packCode);
    params->read("luazipSize", scripts->m_unzipSpace);
    params->read("luaSize", scripts->m_downloadSpace);
    scripts->setTranslateMark();
    if (scripts->isLuaOpen())
        ScriptEngine::shared(); // else the first popup with a script's part would wait for it

    DynamicResourceController* packs = DynamicResourceController::getInstance();
    packs->initServerFightInfo(params);
    packs->initGoodsInfo(params);
    packs->initMonsterInfo(params);
    packs->initThorneInfo(params);
    packs->initMonsterLayerInfo(params);
    packs->initMinimapViewInfo(params);

    LOG_INFO("xmlVersion = %s", global->xmlVersion.c_str());
    // The callback can already read the new versions, but it runs before the mark of the log-out
    // is cleared and before "LoginSucess" goes out.
    callSuccess(NetResult::createWithSuccess());
    NetController::shared()->setIsLogout(false);
    if (isInGame())
        LogInData::shared()->renewAfterLogIn();
    post("LoginSucess");
    return true;
}

// Returns true when the error has been dealt with here. An empty error gives false, and so does a
// code that isn't listed, so a new code that has to stop the log-in needs its own branch.
bool LoginCommand::refuses(const std::string& error)
{
    const bool isUnknown = error == "E001" || error == "E002";
    if (isUnknown)
    {
        // Forgetting the account comes before the look at the scene, so that it happens in both
        // cases. The next log-in then finds no `game_uid` and introduces the device anew.
        UserDefaults::shared()->setText("game_uid", "");
        UserDefaults::shared()->setText("account_uuid", "");
        UserDefaults::shared()->flush();
    }
    if (isInGame() && (isUnknown || error == "4" || error == "E100094" || error == "110093"))
    {
        LogoutCommand::resetClient(); // the next log-in tells the player why
        return true;
    }
    if (error == "4" || error == "E100094")
    {
        GameController* game = GameController::getInstance();
        // Code "4" is shown with the text E100090, E100094 with its own. The cast names the
        // `quitGame` without arguments. The result is tested, as there may be no dialog whose
        // buttons could be set.
        YesNoDialog* dialog = YesNoDialog::show(
            localText(error == "4" ? "E100090" : "E100094"),
            VoidCallback::create(game, static_cast<void (GameController::*)()>(&GameController::quitGame)), 0,
            false, VoidCallback::create(this, &LoginCommand::feedBack));
        if (dialog)
        {
            dialog->showCancelButton();
            dialog->setYesButtonTitle(localText("E100089"));
            dialog->setNoButtonTitle(localText("E100075"));
        }
        return true;
    }
    if (isUnknown)
    {
        // Reached only in the loading scene, when the saved account is already empty. A log-in
        // that follows this message therefore starts without one.
        post("msg_onRelogin");
        return true;
    }
    if (error == "110093")
    {
        YesNoDialog::showYesDialog(localText(error));
        return true;
    }
    return false;
}

void LoginCommand::feedBack()
{
    CCCommonUtils::showBanHelpShift();
}
