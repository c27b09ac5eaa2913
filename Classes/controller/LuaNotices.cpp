/*
 * Shows one notice at a time in a container above the scene and queues those that come meanwhile.
 * A notice with a hintType is the game's own hint; one without is drawn by the scripts. Each shown
 * notice sets a timer on the container, and when it runs out changeChatNotice clears the banner
 * and takes the next from the queue. The child tagged sceneBanner marks the place as taken. A
 * countdown to the server's stop goes before the others and stays on screen while later notices
 * roll by.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCModelLayer.h"
#include "controller/ChatController.h"
#include "controller/GuideController.h"
#include "controller/LuaController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/director/Director.h"
#include "engine/script/ScriptEngine.h"
#include "model/ServerTime.h"
#include "view/guiExt/FlySystemUpdateHint.h"

#include <algorithm>

// The notices on top of every scene and popup, one at a time.

namespace
{
constexpr int topLevel = 8;
constexpr int topmost = 99999;
constexpr const char* allianceMark = "alliance_mark";

// Children of the banner's container, by tag
constexpr int sceneBanner = 99999; // while it is there, others wait
constexpr int popupBanner = 99998;
constexpr int touchGuard = 99997;
constexpr int quietCountdown = 99996;

bool isCountdown(const ValueDict* notice)
{
    return notice->getText("hintType") == "SystemUpdate" &&
           notice->getInt("type") == static_cast<int>(FlyHintType::maintenance);
}
} // namespace

// The reference is weak, so once the container has gone with its layer the next call builds a new
// one. Null when there is no such layer, which callers must check.
Node* LuaController::getChatNoticeContainer()
{
    if (!m_chatNoticeContainer)
    {
        if (Layer* layer = SceneController::getInstance()->getCurrentLayerByLevel(topLevel))
        {
            m_chatNoticeContainer = Node::create();
            layer->addChild(m_chatNoticeContainer.get(), topmost);
        }
    }
    return m_chatNoticeContainer.get();
}

bool LuaController::isBannerUp() const
{
    return m_chatNoticeContainer && m_chatNoticeContainer->getChildByTag(sceneBanner);
}

// Offering

void LuaController::addSystemUpdate(double countDown, bool isLogin, const std::string& tip, FlyHintType type,
                                    const std::string& icon)
{
    if (GuideController::share()->isInTutorial())
        return;
    ValueDict* notice = ValueDict::create();
    notice->set("countDown", countDown);
    notice->set("isLogin", isLogin);
    notice->set("tip", tip);
    notice->set("type", static_cast<int>(type));
    notice->set("icon", icon);
    notice->set("hintType", "SystemUpdate");
    if (type == FlyHintType::maintenance && ChatServiceGlintbox::isChatShowing)
    {
        // The window tells it now, and the game itself once that has closed.
        double unused = 0;
        addSystemHint(notice, unused);
        std::erase_if(m_chatNoticeQueue, isCountdown); // an earlier one may name another time
        m_chatNoticeQueue.emplace_front(notice);
    }
    else if (type == FlyHintType::maintenance)
    {
        // The banner has to go first, because createChatNotice returns at once while one is up.
        // Stopping the actions drops the old notice's timer, which would end the countdown early.
        if (m_chatNoticeContainer)
        {
            m_chatNoticeContainer->removeAllChildren();
            m_chatNoticeContainer->stopAllActions();
        }
        createChatNotice(notice);
    }
    else if (isBannerUp() && type != FlyHintType::shaking)
        m_chatNoticeQueue.emplace_back(notice);
    else
        createChatNotice(notice);
}

void LuaController::addChatNotice(ValueDict* notice)
{
    if (!notice || !ChatController::getInstance()->getIsNoticeOpen() ||
        GuideController::share()->isInTutorial())
        return;
    if (!isBannerUp() && !ChatServiceGlintbox::isChatShowing)
    {
        createChatNotice(notice);
        return;
    }
    bool replaces = false;
    // Alliance notices do not pile up behind a banner: one that already waits takes over the newer
    // text and keeps its place in the queue.
    if (isBannerUp() && notice->getText("tag") == allianceMark)
    {
        for (ValueDict* waiting : m_chatNoticeQueue)
        {
            if (waiting->getText("tag") != allianceMark)
                continue;
            waiting->set("msg", notice->getText("msg"));
            replaces = true;
        }
    }
    if (!replaces)
        m_chatNoticeQueue.emplace_back(notice);
}

// Showing

void LuaController::createChatNotice(ValueDict* notice)
{
    if (isBannerUp())
        return;
    double playTime = 0;
    const bool isScripted = !notice->has("hintType");
    if (isScripted ? !addScriptedBanner(notice, playTime) : !addSystemHint(notice, playTime))
        return;
    if (isScripted)
        showSceneNotice(PopupViewController::getInstance()->getCurrViewCount() == 0 ? BannerForm::scene
                                                                                    : BannerForm::popup);
    // The timer runs on the container and not on the banner, so it ends when the container goes. A
    // negative time counts as zero.
    if (m_chatNoticeContainer)
        m_chatNoticeContainer->runAction(
            Sequence::create(DelayTime::create(static_cast<float>(std::max(0.0, playTime))),
                             VoidCallback::create(this, &LuaController::showNextNotice)));
}

bool LuaController::addSystemHint(const ValueDict* notice, double& playTime)
{
    if (notice->getText("hintType") != "SystemUpdate")
        return true;
    const double countDown = notice->getDouble("countDown");
    const auto type = static_cast<FlyHintType>(notice->getInt("type"));
    // countDown is in milliseconds and secondsUntil takes seconds. A countdown that has waited in
    // the queue past its end is dropped here.
    if (type == FlyHintType::maintenance && secondsUntil(countDown / 1000) < 0)
        return false;
    Node* container = getChatNoticeContainer();
    auto* hint = container
                     ? FlySystemUpdateHint::create(countDown, notice->getBool("isLogin"),
                                                   notice->getText("tip"), type, notice->getText("icon"))
                     : nullptr;
    if (!hint)
        return false;
    playTime = hint->getRollTime();
    hint->setTag(sceneBanner);
    container->addChild(hint, isCountdown(notice) ? 1 : 0); // it comes again, also over another
    const Size window = Director::shared()->getWinSize();
    hint->setPosition(window.width / 2, window.height - byScreen(210, 420));
    if (type == FlyHintType::maintenance)
        m_countdown = hint;
    return true;
}

bool LuaController::addScriptedBanner(const ValueDict* notice, double& playTime)
{
    if (!isLuaOpen() || !initLua() || !isPackComplete())
        return false;
    if (m_clientVersion != m_serverVersion)
    {
        checkUpdate();
        return false;
    }
    // The pack itself lists the files its banner needs, separated by commas, under noticeFiles. If
    // the entry or one of the files is missing, the versions are reset and the pack is fetched
    // again.
    const auto files = m_versionInfo.find("noticeFiles");
    if (files == m_versionInfo.end() ||
        !std::ranges::all_of(CCCommonUtils::splitString(files->second, ","),
                             [this](const std::string& file) { return hasScriptFile(file); }))
    {
        resetVersionAndUpdate();
        return false;
    }
    Node* container = getChatNoticeContainer();
    if (!container)
        return false;

    // This layer takes the touches over the banner's strip, 80 high and as wide as the window.
    // showSceneNotice moves it to the banner that is visible.
    CCModelLayer* guard = CCModelLayer::create();
    guard->setContentSize({Director::shared()->getWinSize().width, 80});
    guard->setTag(touchGuard);
    guard->setTouchEnabled(true);
    guard->setTouchPriority(0);
    container->addChild(guard);

    std::map<std::string, std::string> texts = textsOf(notice);
    // Each line break becomes two blanks, so the message stays on one line.
    if (const auto message = texts.find("msg"); message != texts.end())
        CCCommonUtils::StringReplace(message->second, "\n", "  ");
    if (isHD())
        texts["isPadHD"] = "true";
    playTime =
        callScript("addChatNotice",
                   {std::move(texts), getLuaPath(), ChatController::getInstance()->getNoticeShowTime()}, 1)[0]
            .number();
    return true;
}

void LuaController::changeChatNotice(RefObject* /*object*/)
{
    removeBanner();
    // When this is called before the time is up, the old timer is still running and would cut the
    // next notice short.
    if (m_chatNoticeContainer)
        m_chatNoticeContainer->stopAllActions();
    if (m_chatNoticeQueue.empty())
        return;
    // Holds the notice while it is shown, since pop_front gives up the queue's own reference.
    const CCSafeObject<ValueDict> next = m_chatNoticeQueue.front();
    m_chatNoticeQueue.pop_front();
    createChatNotice(next);
}

void LuaController::showWaitingCountdown()
{
    if (!m_chatNoticeQueue.empty() && isCountdown(m_chatNoticeQueue.front()))
        showNextNotice();
}

// While others wait, the timer keeps running, as it is what brings the next one.
void LuaController::closeChatNotice()
{
    removeBanner();
    if (m_chatNoticeContainer && m_chatNoticeQueue.empty())
        m_chatNoticeContainer->stopAllActions();
}

/** A countdown to the server's stop stays: it shows itself again before the end. */
void LuaController::removeBanner()
{
    if (!m_chatNoticeContainer)
        return;
    // The new tag keeps the countdown on screen without marking the place as taken, so isBannerUp
    // turns false and the next notice can show. It is held here for as long as its siblings are
    // being removed.
    const KeepAlive countdown(m_countdown.get());
    Node* kept = m_countdown.get();
    if (kept && kept->getParent() == m_chatNoticeContainer.get())
        kept->setTag(quietCountdown);
    // Works on a copy, because removing a child changes the container's own list.
    for (Node* child : std::vector<Node*>(m_chatNoticeContainer->getChildren()))
        if (child != kept)
            child->removeFromParent();
}

void LuaController::clearChatNotice()
{
    if (m_chatNoticeContainer)
    {
        m_chatNoticeContainer->stopAllActions();
        m_chatNoticeContainer->removeFromParent();
        m_chatNoticeContainer = nullptr;
    }
    m_chatNoticeQueue.clear();
}

// The scripts draw a banner for the scene and one for popups

void LuaController::showSceneNotice(BannerForm form)
{
    if (!m_chatNoticeContainer)
        return;
    // The scripts have to give their two banners these tags. A hint of the game's own has only the
    // scene tag, so it is left as it is.
    Node* scene = m_chatNoticeContainer->getChildByTag(sceneBanner);
    Node* popup = m_chatNoticeContainer->getChildByTag(popupBanner);
    Node* guard = m_chatNoticeContainer->getChildByTag(touchGuard);
    if (!scene || !popup || !guard)
        return;
    scene->setVisible(form == BannerForm::scene);
    popup->setVisible(form == BannerForm::popup);
    guard->setPosition((form == BannerForm::scene ? scene : popup)->getPosition());
}

void LuaController::ChatNoticeInView(RefObject* /*object*/)
{
    showSceneNotice(BannerForm::popup);
}

void LuaController::ChatNoticeInSceen(RefObject* /*object*/)
{
    // Closing one popup is not enough: the scene's form returns once none is open and none is left
    // to go back to.
    const auto* popups = PopupViewController::getInstance();
    if (popups->getCurrViewCount() == 0 && popups->getGoBackViewCount() == 0)
        showSceneNotice(BannerForm::scene);
}
