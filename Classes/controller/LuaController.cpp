/*
 * Decides whether a downloaded script pack can be used and calls its functions to draw store
 * offers and event views. The checks compare the announced version with the installed one, look
 * for the files a panel needs, and ask for a download when something is lacking. Calls go through
 * callScript, which starts the engine, adds the pack's folder and runs the main script first.
 * Store nodes are stored for the script to ask for, while event views come back as a result.
 * Replies to script requests are kept by command until the account changes.
 */
#include "controller/LuaController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/PackDelivery.h"
#include "Net/command/RecordCommands.h"
#include "controller/ActivityController.h"
#include "controller/PopupViewController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/files/CCFileUtils.h"
#include "engine/files/UserDefaults.h"
#include "engine/node/Node.h"
#include "engine/script/ScriptEngine.h"
#include "model/GoldExchangeItem.h"

#include <algorithm>
#include <lua.hpp>

namespace
{
/** Panels that the game draws itself, whatever a pack holds. */
constexpr const char* nativePanels[] = {"1", "2", "new_recharge", "month", "throne", "equip"};
} // namespace

LuaController* LuaController::getInstance()
{
    static auto* instance = new LuaController;
    return instance;
}

// Both versions come from the user defaults, so they are still known after a restart. Popup events
// are observed because a scripted banner has one form for the scene and another for popups.
LuaController::LuaController()
    : m_cmdReplies(ValueDict::create()), m_writablePath(CCFileUtils::shared()->getWritablePath()),
      m_clientVersion(UserDefaults::shared()->getText("lua_client_version")),
      m_downloadedVersion(UserDefaults::shared()->getText("lua_downloaded_version"))
{
    LOG_INFO("lua___client_version: %s", m_clientVersion.c_str());
    LOG_INFO("lua___download_version: %s", m_downloadedVersion.c_str());
    LOG_INFO("writeable path: %s", m_writablePath.c_str());
    auto* centre = CCSafeNotificationCenter::sharedNotificationCenter();
    centre->addObserver(this, &LuaController::ChatNoticeInView, PopupViewController::popupIn);
    centre->addObserver(this, &LuaController::ChatNoticeInSceen, PopupViewController::popupOut);
}

LuaController::~LuaController()
{
    auto* centre = CCSafeNotificationCenter::sharedNotificationCenter();
    centre->removeObserver(this, PopupViewController::popupIn);
    centre->removeObserver(this, PopupViewController::popupOut);
}

// Whether the pack can be used

bool LuaController::isLuaOpen() const
{
    return !m_serverVersion.empty() && m_serverVersion != "0.0.0";
}

// Opens and closes a bare Lua state when no engine runs yet. luaL_newstate returns null when
// memory is short, so that case ends here, before the shared engine is created, and a later call
// tries again.
bool LuaController::initLua()
{
    if (m_luaStarted)
        return true;
    if (!ScriptEngine::isStarted())
    {
        lua_State* trial = luaL_newstate();
        if (!trial)
            return false;
        lua_close(trial);
    }
    m_luaStarted = true;
    ScriptEngine::shared();
    return true;
}

std::string LuaController::getLuaPath() const
{
    return m_writablePath + "lua";
}

std::string LuaController::getLuaFile() const
{
    return getLuaPath() + "/main.lua";
}

void LuaController::addLuaPath()
{
    if (m_searchPathAdded)
        return;
    ScriptEngine::shared()->addSearchPath(getLuaPath());
    CCFileUtils::shared()->addSearchPath(getLuaPath());
    m_searchPathAdded = true;
}

bool LuaController::hasScriptFile(const std::string& name) const
{
    return CCFileUtils::shared()->isFileExist(getLuaPath() + "/" + name);
}

// Not a plain question: when either check fails, the versions are reset and a new download is
// asked for. Callers need only return, and the next check starts afresh.
bool LuaController::isPackComplete()
{
    if (initMD5Info() && checkLuaFiles())
        return true;
    resetVersionAndUpdate();
    return false;
}

// Nothing is checked while a download runs, so a half-finished pack cannot set off another one.
// For an exchange event with id 57 the pack must hold ccbi/Activity57AdLuaCell.ccbi,
// resources/activity_57.plist and resources/activity_57.pvr.ccz. A missing file or a differing
// version starts over with the whole pack.
bool LuaController::checkActLuaValid(ActivityEventObj* event)
{
    if (m_isDownloading || !isLuaOpen() || !event)
        return false;
    if (event->type != ActivityEventObj::allianceBoss && event->type != ActivityEventObj::exchangeEvent)
        return false;
    if (!initLua() || !isPackComplete())
        return false;
    const std::string sheet = "resources/activity_" + event->id;
    if (m_clientVersion == m_serverVersion && hasScriptFile("ccbi/Activity" + event->id + "AdLuaCell.ccbi") &&
        hasScriptFile(sheet + ".plist") && hasScriptFile(sheet + ".pvr.ccz"))
        return true;
    resetVersionAndUpdate();
    return false;
}

// Chooses between two kinds of download: a differing server version asks for an update of the
// pack, while a missing or outdated panel asks for that panel alone. Native panels and empty names
// or codes are refused without either.
bool LuaController::checkLuaValid(const std::string& panelName, const std::string& panelCode,
                                  const std::string& packType)
{
    if (m_isDownloading || !isLuaOpen() || panelName.empty() || panelCode.empty() ||
        std::ranges::count(nativePanels, panelName) > 0)
        return false;
    if (!initLua() || !isPackComplete())
        return false;
    if (m_clientVersion != m_serverVersion)
    {
        checkUpdate();
        return false;
    }

    // updateNewResource has no parameters and works on the panel checked last, so name and code
    // must be stored before it is called.
    m_panelName = panelName;
    m_panelCode = panelCode;
    const std::string layout = "ccbi/GoldExchange";
    const std::string sheet = "resources/" + panelName;
    std::vector<std::string> files = {layout + panelName + "LuaView.ccbi",
                                      layout + "Adv" + panelName + "LuaCell.ccbi",
                                      layout + panelName + "LuaIcon.ccbi"};
    // Panel "abc" needs ccbi/GoldExchangeabcLuaView.ccbi, for example. With the six sheet files
    // added below, a pack of type 1 needs nine files, and other types need eleven because of these
    // two shared cells.
    if (packType != "1")
        files.insert(files.end(), {layout + "LuaCell.ccbi", layout + "LuaCell1.ccbi"});
    for (const char* part : {"", "adv", "icon"})
        files.insert(files.end(), {sheet + part + ".pvr.ccz", sheet + part + ".plist"});
    // Files alone do not prove that the panel is current. Its digest in the installed list must
    // match too, or an older panel of the same name would pass.
    const auto installed = m_versionInfo.find(panelName);
    if (installed == m_versionInfo.end() || installed->second != panelCode ||
        !std::ranges::all_of(files, [this](const std::string& file) { return hasScriptFile(file); }))
    {
        updateNewResource();
        return false;
    }
    m_panelName.clear();
    return true;
}

// Leaves out versions, digests and the banner's files, so true here does not mean that
// checkLuaValid would agree.
bool LuaController::showNoramlIcon(const std::string& panelName) const
{
    const std::string layout = "ccbi/GoldExchange" + panelName;
    const std::string sheet = "resources/" + panelName;
    return hasScriptFile(layout + "LuaView.ccbi") && hasScriptFile(layout + "LuaIcon.ccbi") &&
           hasScriptFile(sheet + ".pvr.ccz") && hasScriptFile(sheet + ".plist") &&
           hasScriptFile(sheet + "icon.pvr.ccz") && hasScriptFile(sheet + "icon.plist");
}

// Calling scripts

std::map<std::string, std::string> LuaController::textsOf(const ValueDict* entries)
{
    // Values of other kinds are left out rather than converted, so the script finds no such field.
    // The dictionary itself must not be null.
    std::map<std::string, std::string> texts;
    for (const ValueDict::Entry& entry : *entries)
    {
        const BoxedValue* value = entry.value ? entry.value->asScalar() : nullptr;
        if (!entry.key.empty() && value && value->getKind() == BoxedValue::Kind::text)
            texts[entry.key] = value->toText();
    }
    return texts;
}

// Without a pack the answer still has as many values as were asked for, so callers can read the
// first one unchecked. When main.lua has gone but the engine already runs, the function is called
// all the same.
std::vector<ScriptValue> LuaController::callScript(const char* function,
                                                   std::initializer_list<ScriptValue> arguments, int results)
{
    // Without a pack there is nothing to ask, and no reason to start the engine.
    const bool hasMain = CCFileUtils::shared()->isFileExist(getLuaFile());
    if ((!hasMain && !m_luaStarted) || !initLua())
        return std::vector<ScriptValue>(results);
    addLuaPath();
    // Each time: a new pack counts from the next call on.
    if (hasMain)
        ScriptEngine::shared()->runFile(getLuaFile());
    return ScriptEngine::shared()->call(function, arguments, results);
}

// Events

std::string LuaController::askText(const char* function, const std::string& eventId)
{
    return eventId.empty() ? "" : callScript(function, {eventId}, 1)[0].text();
}

std::string LuaController::getBuyBtnLabel(const std::string& eventId)
{
    return askText("getBuyBtnLabel", eventId);
}

std::string LuaController::getCollectLabel(const std::string& eventId)
{
    return askText("getCollectLabel", eventId);
}

std::string LuaController::getActRefTip(const std::string& eventId)
{
    return askText("getActRefTip", eventId);
}

std::string LuaController::getActTips(const std::string& eventId)
{
    return askText("getActTips", eventId);
}

Node* LuaController::drawActivity(const char* function, ActivityEventObj* event)
{
    return event ? callScript(function, {getLuaPath(), textsOf(event->toDic())}, 1)[0].node() : nullptr;
}

Node* LuaController::createActivityView(ActivityEventObj* event)
{
    return drawActivity("createActivityView", event);
}

Node* LuaController::createActivityRwdView(ActivityEventObj* event)
{
    return drawActivity("createActivityRwdView", event);
}

Node* LuaController::createActivityAdCell(ActivityEventObj* event)
{
    return drawActivity("createActivityAdCell", event);
}

Node* LuaController::createActivityListCellSprite(ActivityEventObj* event)
{
    return drawActivity("createActivityListCellSprite", event);
}

// The store

void LuaController::showExchangeSale(Node* container, GoldExchangeItem* pack)
{
    if (!container)
        return;
    // The node is not among the arguments. The script gets it through getSaleViewContainer, so it
    // has to be stored before the call.
    m_saleViewContainer = container;
    if (!pack || pack->popup_image == "new_recharge" || pack->popup_image == "month")
        return;
    callScript("showGoldExchangeView", {getLuaPath(), pack->toString()}, 0);
    // The script may have destroyed the container, which would leave the raw pointer dangling. The
    // weak reference is null then and must be tested first. The last child counts as the panel
    // just built.
    if (!m_saleViewContainer || container->getChildrenCount() == 0 || !CCCommonUtils::isPad())
        return;
    Node* panel = container->getChildren().back();
    panel->setScale(panel->getScale() + CCCommonUtils::adjustPadOffset(-0.1f));
}

// The script's four numbers become the rectangle in the order in which Rect takes them; without a
// container it is empty.
Rect LuaController::createExchangeAdvCell(Node* container, const std::string& offer)
{
    if (!container)
        return {};
    m_advCellContainer = container;
    const auto button = callScript("createGoldExchangeAdvCell1", {getLuaPath(), offer}, 4);
    const auto length = [&](int i) { return static_cast<float>(button[i].number()); };
    return {length(0), length(1), length(2), length(3)};
}

void LuaController::updateExchangeAdvCell(Node* cell, const std::string& offer)
{
    if (!cell)
        return;
    m_advCell = cell;
    callScript("updateGoldExchangeAdvCell", {offer}, 0);
}

void LuaController::createExchangeIcon(Node* container, const std::string& offer)
{
    if (!container)
        return;
    m_iconContainer = container;
    callScript("createGoldExchangeIcon", {getLuaPath(), offer}, 0);
}

Node* LuaController::getSaleViewContainer() const
{
    return m_saleViewContainer.get();
}

Node* LuaController::getAdvCellContainer() const
{
    return m_advCellContainer.get();
}

Node* LuaController::getAdvCell() const
{
    return m_advCell.get();
}

Node* LuaController::getIconContainer() const
{
    return m_iconContainer.get();
}

// Requests of the scripts

void LuaController::keepToAccount()
{
    // backCMD and getCMDParams both come here first, so after a change of account the old replies
    // are gone before one is stored or read.
    const std::string& uid = player().uid;
    if (m_account == uid)
        return;
    m_account = uid;
    m_cmdReplies = ValueDict::create();
}

void LuaController::sendCMD(const std::string& key, ValueDict* params)
{
    (new LuaCommand(key, params))->sendAndRelease();
}

void LuaController::backCMD(const std::string& key, ValueDict* reply)
{
    keepToAccount();
    if (reply)
        m_cmdReplies->set(key, reply);
}

// Reading does not remove the reply, so a script can ask for it again until a newer one replaces
// it.
ValueDict* LuaController::getCMDParams(const std::string& key)
{
    keepToAccount();
    RefObject* reply = m_cmdReplies->get(key);
    return reply ? CCCommonUtils::castDict(reply) : nullptr;
}

// Sends one request for all exchange events whose exchange field is 1 or 2. Events 57 and 61 give
// the ids "57|61"; with no such event nothing is sent.
void LuaController::getActExcData()
{
    const ValueArray* events = ActivityController::getInstance()->m_eventList;
    if (!events)
        return;
    std::string ids;
    for (RefObject* listed : *events)
    {
        const auto* event = dynamic_cast<ActivityEventObj*>(listed);
        if (event && event->type == ActivityEventObj::exchangeEvent &&
            (event->exchange == "2" || event->exchange == "1"))
            ids += (ids.empty() ? "" : "|") + event->id;
    }
    if (ids.empty())
        return;
    ValueDict* params = ValueDict::create();
    params->set("ids", ids);
    sendCMD("act.exchange", params);
}
