/*
 * Opens, stacks, hides and closes popups, with one map for the open views and one for hidden
 * panels. A new panel moves the one before it into the hidden map; going back or closing the top
 * returns the latest hidden panel under a new id. `m_currentID` mirrors the highest open id and
 * has to be renewed when the top of the open map changes. During a slide `m_isPlayingAnim` blocks
 * single closings and further slides until the action's callback ends it. Once both maps are
 * empty, a waiting popup gets its turn.
 */
#include "controller/PopupViewController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/ChatService/JNIScheduleObject.h"
#include "Ext/Everyday.h"
#include "Ext/OnlyOne.h"
#include "Ext/ScalarIn.h"
#include "Net/NetController.h"
#include "controller/MailController.h"
#include "controller/SceneController.h"
#include "controller/TouchSprite.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/Easings.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/director/Scheduler.h"
#include "engine/draw/TextureCache.h"
#include "model/GlobalData.h"
#include "scene/SceneTransition.h"
#include "scene/cropscene/ShownCity.h"
#include "scene/world/WorldMapView.h"
#include "view/guiExt/FightVictory.h"
#include "view/guiExt/FlyHint.h"
#include "view/popup/PopupBaseView.h"
#include "view/popup/events/OpenBigTileReward.h"
#include "view/popup/hud/UIComponent.h"

#include <algorithm>
#include <climits>

namespace
{
OnlyOne<PopupViewController> instance;

// The member pointer picks which of the panel's HUD modes applies, so one function serves opening,
// sliding, returning and leaving.
void showHudFor(const PopupBaseView* panel, HudModes::Mode HudModes::*way)
{
    UIComponent::getInstance()->showPopupView(panel->hudModes().*way, true);
}

void uncoverWorldMap()
{
    if (WorldMapView* map = shownMap())
        map->updateGUI(true);
}

/** The HUD's hint at the next quest waits until the player has been idle again. */
void postponeQuestHint()
{
    if (GlobalData::shared()->pushesEnabled)
        UIComponent::getInstance()->m_questRectTick = 0;
}

void addToLevel(SceneController::Level level, Node* view)
{
    if (Layer* layer = SceneController::getInstance()->getCurrentLayerByLevel(level))
        layer->addChild(view);
}

// Turns the order round, so that `begin()` of the hidden map is the panel with the highest id: ids
// 5 and 9 become INT_MAX - 5 and INT_MAX - 9, and the latter is the smaller key.
constexpr int goBackKey(int id)
{
    return INT_MAX - id;
}

constexpr auto isPanel = [](const auto& entry) { return entry.second->getInFlag(); };
} // namespace

PopupViewController* PopupViewController::getInstance()
{
    return instance.get([] { return new PopupViewController; });
}

void PopupViewController::purgeData()
{
    instance.end();
}

PopupViewController::PopupViewController() : m_touchSprite(TouchSprite::create())
{
    CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(
        this, &PopupViewController::popupCloseEvent, PopupBaseView::closeEvent);
}

// The views leave their parents directly, not through `take`, so its notices and its showing of
// waiting popups do not happen here.
PopupViewController::~PopupViewController()
{
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, PopupBaseView::closeEvent);
    m_touchSprite->removeFromParent();
    for (const Views* views : {&m_currentViews, &m_goBackViews})
        for (const auto& [key, view] : *views)
            view->removeFromParent();
}

// Opening

/** Puts the view on top of its like, under a new id. Dialogs lie above all panels, and so do their ids. */
int PopupViewController::enter(PopupBaseView* view)
{
    constexpr int aboveAllPanels = 1 << 30;
    // Panels and dialogs share this counter: if a panel gets 7, a dialog opened next gets 8 +
    // 1073741824. The order holds as long as the counter stays below that offset. Being static, it
    // goes on rising after a purge.
    static int lastID = 0;
    const int id = ++lastID + (view->getInFlag() ? 0 : aboveAllPanels);
    m_currentViews[id] = view;
    view->setViewID(id);
    updateCurrentID();
    return id;
}

int PopupViewController::addPopupView(PopupBaseView* view, bool useAnimation, bool centre)
{
    if (!view)
        return -1;
    ChatServiceGlintbox::disableChatInputView();
    // A popup of 400 by 300 in a window of 640 by 960 has its anchor at (200, 150) and its
    // position at (320, 480). The ground then goes to (-120, -330), which is the window's corner
    // in the popup's own coordinates.
    if (centre)
    {
        const Size window = Director::shared()->getWinSize();
        view->setAnchorPoint({0.5f, 0.5f});
        view->setPosition(window.width / 2, window.height / 2);
        // The dimmed ground covers the window, however small the popup is.
        view->setModelLayerPosition(view->getAnchorPointInPoints() - view->getPosition());
    }
    view->setUseAnimation(useAnimation);
    // Has to be set before `enter`, which reads it to choose the range of the id.
    view->setInFlag(false);
    const int id = enter(view);
    addToLevel(SceneController::levelPopup, view);
    const Point touched = useAnimation ? getTouchPoint() : Point(-1, -1);
    view->addToLayer(static_cast<int>(touched.x), static_cast<int>(touched.y));
    post(popupIn);
    postponeQuestHint();
    return id;
}

int PopupViewController::addPopupInView(PopupBaseView* view, bool topAnchored)
{
    if (!view)
        return -1;
    // A slide back that is still running is finished at once, so that both maps are settled before
    // the new panel hides the top one.
    if (m_isSlidingBack)
        whenPalyBackInAnim();
    // Comes before `enter`: afterwards the topmost panel would be the new one, and that would be
    // hidden instead.
    addGoBackStack();
    uncoverWorldMap();
    showHudFor(view, &HudModes::opened);
    placePanel(view, topAnchored);
    const int id = enter(view);
    addToLevel(SceneController::levelPanel, view);
    view->setUseAnimation(true);
    view->setOpenAnimation(false);
    view->addToLayer(-1, -1);
    post(popupIn);
    postponeQuestHint();
    return id;
}

int PopupViewController::addPopupInViewWithAnim(PopupBaseView* view, bool topAnchored)
{
    // A second slide is refused while one runs, since `m_goBackAnimView` has room for a single
    // panel.
    if (!view || m_isPlayingAnim)
        return -1;
    m_isPlayingAnim = true;
    uncoverWorldMap();
    showHudFor(view, &HudModes::slidIn);
    placePanel(view, topAnchored);
    // Takes the current top as the panel that gives way, so it has to run before `enter` puts the
    // new one there.
    addGoBackViewWithAnim();
    const int id = enter(view);
    addToLevel(SceneController::levelPanel, view);
    view->setUseAnimation(false);
    view->setOpenAnimation(true);
    view->addToLayer(-1, -1);
    post(slideIn);
    return id;
}

// Top anchoring hangs the panel from the window's upper edge, so a tall one reaches below the
// lower edge. The ground is moved up by that excess: an HD panel of 2048 in a window 1536 high
// gets 512, the window's bottom in the panel's coordinates. The in-flag set here must be in place
// before `enter`.
void PopupViewController::placePanel(PopupBaseView* panel, bool topAnchored)
{
    if (topAnchored)
    {
        const float windowHeight = Director::shared()->getWinSize().height;
        const float panelHeight = panel->getIsHDPanel() ? 2048 : panel->getContentSize().height;
        panel->setAnchorPoint({0, 1});
        panel->setPosition(0, windowHeight);
        panel->setModelLayerPosition({0, panel->keepsGround() ? 0 : panelHeight - windowHeight});
    }
    panel->setModelLayerTouchPriority(3);
    panel->setInFlag(true);
}

// Hidden panels

/** Takes a panel off the screen; it keeps its actions and timers for its return. */
void PopupViewController::hide(PopupBaseView* panel)
{
    const int id = panel->getViewID();
    // The hidden map takes its reference first, so the panel keeps an owner while it leaves its
    // parent and the open map. `m_currentID` is not renewed here; that is left to the caller.
    m_goBackViews[goBackKey(id)] = panel;
    panel->removeFromParent(false);
    m_currentViews.erase(id);
}

void PopupViewController::addGoBackStack()
{
    if (m_currentID == -1)
        return;
    LOG_INFO("Max int: %d,m_currentID: %d", INT_MAX, m_currentID);
    // Dialogs above the panel stay.
    const auto top = std::find_if(m_currentViews.rbegin(), m_currentViews.rend(), isPanel);
    if (top == m_currentViews.rend())
        return;
    top->second->setUseAnimation(false);
    hide(top->second);
    updateCurrentID();
}

void PopupViewController::addGoBackViewWithAnim()
{
    PopupBaseView* top = getCurrentPopupView();
    // With nothing or a dialog on top no panel gives way, so the lock set by the caller is lifted
    // at once.
    if (!top || !top->getInFlag())
    {
        m_isPlayingAnim = false;
        return;
    }
    m_goBackAnimView = top;
    // A panel at x = 0 ends at -100 after 0.3 seconds; `bringBack` later sets such a negative x to
    // 0 again.
    const Point aside = top->getPosition() - Point(100, 0);
    top->runAction(Sequence::create(EaseSineOut::create(MoveTo::create(0.3f, aside)),
                                    VoidCallback::create(this, &PopupViewController::whenPalyPopInAnim)));
}

void PopupViewController::whenPalyPopInAnim()
{
    // A reference of its own, because the member that held the panel is cleared next.
    const CCSafeObject<PopupBaseView> panel = m_goBackAnimView;
    m_goBackAnimView = nullptr;
    m_isPlayingAnim = false;
    // The panel may have left the open map during the slide, and one that is gone must not be
    // listed as hidden.
    if (panel && panel->getInFlag() && m_currentViews.contains(panel->getViewID()))
        hide(panel);
}

PopupBaseView* PopupViewController::latestHidden() const
{
    return m_goBackViews.empty() ? nullptr : m_goBackViews.begin()->second.getObject();
}

// There are three ways to go. Without a hidden panel, the top popup is simply closed. A top that
// was opened with a slide slides out over the hidden panel. Otherwise the top is taken away and
// the hidden panel returns, provided no other panel is open. The answer is the new id of a panel
// that returned at once, and -1 in the other cases. The argument is not used.
int PopupViewController::goBackPopupView(PopupBaseView* /*view*/)
{
    if (m_isPlayingAnim)
        return -1;
    LOG_INFO("1 currentId %d", m_currentID);
    const CCSafeObject<PopupBaseView> current = getCurrentPopupView();
    const CCSafeObject<PopupBaseView> back = latestHidden();
    if (!back)
    {
        if (current && current->hudModes().gone != HudModes::asItWas)
            showHudFor(current, &HudModes::gone);
        if (current && current->getIsSystemMail() && MailController::getInstance()->getIsNewMailListEnable())
            removeLastSystemMailPopupView();
        else
            removeLastPopupView();
        return -1;
    }
    if (current)
    {
        if (current->getOpenAnimation())
        {
            goBackPopupViewWithAnim(current, back);
            return -1;
        }
        // `take` is called directly because `removePopupView` could bring the hidden panel back by
        // itself. If a dialog covers panel A while B is hidden, closing the dialog leaves A open,
        // so B stays hidden.
        take(current, true, false);
        // It may ask the player first, its end may have closed everything, or a panel lay below it.
        if (m_currentViews.contains(current->getViewID()) || latestHidden() != back ||
            std::ranges::any_of(m_currentViews, isPanel))
            return -1;
    }
    return bringBack();
}

// Needs at least one hidden panel, as the first entry is erased unchecked. The local reference
// keeps the panel alive until `enter` lists it again. Since `enter` assigns a new id, one
// remembered from the first opening no longer finds the panel.
int PopupViewController::bringBack()
{
    const CCSafeObject<PopupBaseView> back = latestHidden();
    m_goBackViews.erase(m_goBackViews.begin());
    if (isHD())
        CCCommonUtils::setIsHDViewPort(back->getIsHDPanel());
    showHudFor(back, &HudModes::back);
    const int id = enter(back);
    back->setUseAnimation(false);
    if (back->getPositionX() < 0) // it had given way to a panel that slid in
        back->setPositionX(0);
    addToLevel(SceneController::levelPanel, back);
    return id;
}

// Both panels are on the screen during the slide, but the maps stay as they are until
// `whenPalyBackInAnim`: `current` still counts as open and `back` as hidden. The z order puts the
// leaving panel in front while it moves right by its own width in 0.2 seconds.
void PopupViewController::goBackPopupViewWithAnim(PopupBaseView* current, PopupBaseView* back)
{
    m_isPlayingAnim = m_isSlidingBack = true;
    m_goBackAnimView = current;
    showHudFor(back, &HudModes::slidBack);
    back->setUseAnimation(false);
    addToLevel(SceneController::levelPanel, back);
    back->setReturnPlayAnim();
    current->setZOrder(1);
    const Point outside = current->getPosition() + Point(current->getContentSize().width, 0);
    current->runAction(
        Sequence::create(EaseSineOut::create(MoveTo::create(0.2f, outside)),
                         VoidCallback::create(this, &PopupViewController::whenPalyBackInAnim)));
}

// Completes a slide back, either as the callback of its action or early, when `addPopupInView`
// cannot wait for it.
void PopupViewController::whenPalyBackInAnim()
{
    const CCSafeObject<PopupBaseView> current = m_goBackAnimView;
    const CCSafeObject<PopupBaseView> back = latestHidden();
    m_goBackAnimView = nullptr;
    m_isPlayingAnim = m_isSlidingBack = false;
    // `erase` tells whether the panel was still open, so one that has already left is not removed
    // from its layer again.
    if (current && m_currentViews.erase(current->getViewID()))
        current->removeFromLayer(false, false);
    updateCurrentID();
    // The key is made from the old id, so this has to happen before `enter` assigns a new one.
    if (!back || !m_goBackViews.erase(goBackKey(back->getViewID())))
        return;
    enter(back);
    if (isHD())
        CCCommonUtils::setIsHDViewPort(back->getIsHDPanel());
}

// Closing

void PopupViewController::removePopupView(PopupBaseView* view, bool notifySceneChange,
                                          bool fromNativeMailList)
{
    const KeepAlive keepAlive(view);
    // Asked before `take`, after which another view may be on top.
    const bool wasOnTop = view && view == getCurrentPopupView();
    take(view, notifySceneChange, fromNativeMailList);
    // It may ask the player first, or its end may have opened another panel.
    if (wasOnTop && !fromNativeMailList && latestHidden() && std::ranges::none_of(m_currentViews, isPanel) &&
        (view->getInFlag() || m_currentViews.empty()))
        bringBack();
}

// Closes one view, open or hidden, without bringing another back. Null, a running slide or a view
// that stays to ask end it before anything changes.
void PopupViewController::take(PopupBaseView* view, bool notifySceneChange, bool fromNativeMailList)
{
    if (!view || m_isPlayingAnim || view->staysToAsk())
        return;

    const KeepAlive keepAlive(view);
    const int id = view->getViewID();
    // The view leaves the map and `m_currentID` is renewed before `removeFromLayer`, so whatever
    // its departure sets off already sees the lists without it.
    if (m_currentViews.erase(id))
    {
        updateCurrentID();
        if (fromNativeMailList)
            JNIScheduleObject::getInstance()->goBackToNewMailList();
        view->removeFromLayer(false, fromNativeMailList);
        PopupBaseView* top = getCurrentPopupView();
        // The viewport follows the view that is now on top, and goes to HD when none is left.
        if (isHD())
            CCCommonUtils::setIsHDViewPort(!top || top->getIsHDPanel());
        if (!top && notifySceneChange && !fromNativeMailList)
            post(sceneChanged);
        if (top && top->getInFlag())
            top->showTitle();
    }
    // A hidden panel can be closed as well; its id leads to its key in the other map. For a view
    // that was open this finds nothing.
    m_goBackViews.erase(goBackKey(id));
    if (!fromNativeMailList)
        post(popupOut);
    if (m_currentViews.empty() && m_goBackViews.empty())
    {
        post(allClosed);
        post(removeTemporaryBuilding);
        // Comes after the notices about the empty screen, because it may open the next waiting
        // popup right here.
        showPushPop();
    }
    // Once after a series of removals: it is expensive.
    Scheduler::shared()->unschedule(&PopupViewController::doResourceClear, this);
    // Unscheduling first starts the 0.1 seconds again, so three closings in quick succession lead
    // to one clean-up after the last.
    Scheduler::shared()->schedule(&PopupViewController::doResourceClear, this, 0, 0, 0.1f, false,
                                  Scheduler::weak);
}

void PopupViewController::doResourceClear(float /*seconds*/)
{
    TextureCache::shared()->removeUnusedTextures();
}

void PopupViewController::removeLastPopupView()
{
    removePopupView(getCurrentPopupView());
}

void PopupViewController::removeLastSystemMailPopupView()
{
    removePopupView(getCurrentPopupView(), true, true);
}

// Unlike `take`, this does not consult `staysToAsk` and also works in the middle of a slide.
void PopupViewController::removeAllPopupView()
{
    // Stands before the early return, so the waiting popups are dropped at logout even when
    // nothing is open.
    if (NetController::shared()->getIsLogout())
        m_pushPopViews.clear(); // the next player has nothing to do with them
    if (m_currentViews.empty() && m_goBackViews.empty())
        return;
    // With -1, `getPopupView` finds nothing while the views leave, unless one of them opens
    // another popup.
    m_currentID = -1;
    m_isPlayingAnim = m_isSlidingBack = false; // no slide will come to its end
    m_goBackAnimView = nullptr;
    // What a popup does as it leaves must not change the list on which this walks.
    for (const Views& views : {std::exchange(m_currentViews, {}), std::exchange(m_goBackViews, {})})
        for (const auto& [key, view] : views)
            view->removeFromLayer(false, false);
    if (isHD())
        CCCommonUtils::setIsHDViewPort(true);
    for (const char* notice : {popupOut, sceneChanged, removeTemporaryBuilding, allClosed})
        post(notice);
    showPushPop();
}

// Forgets a hidden panel whose id comes with the notice. An open view is not affected, since its
// key is not in that map.
void PopupViewController::popupCloseEvent(RefObject* id)
{
    if (m_goBackViews.erase(goBackKey(numberIn(id))))
        LOG_INFO("popupCloseEvent");
}

// What is open

PopupBaseView* PopupViewController::getCurrentPopupView() const
{
    return getPopupView(m_currentID);
}

// Searches the open views only, so the id of a hidden panel gives null.
PopupBaseView* PopupViewController::getPopupView(int id) const
{
    const auto found = m_currentID == -1 ? m_currentViews.end() : m_currentViews.find(id);
    return found == m_currentViews.end() ? nullptr : found->second.getObject();
}

int PopupViewController::getCurrViewCount() const
{
    return static_cast<int>(m_currentViews.size());
}

int PopupViewController::getGoBackViewCount() const
{
    return static_cast<int>(m_goBackViews.size());
}

void PopupViewController::updateCurrentID()
{
    m_currentID = m_currentViews.empty() ? -1 : m_currentViews.rbegin()->first;
}

// Popups that wait for an empty screen

bool PopupViewController::pushPop(PopupBaseView* view, bool force)
{
    if (!view)
        return false;
    // In this case the view is not stored, and showing it is up to the caller. With `force` it
    // joins the queue even if the screen is empty.
    if (m_currentViews.empty() && m_canShowPushPop && !force && !SceneTransition::isClosing())
        return true;
    m_pushPopViews.emplace_back(view);
    return false;
}

void PopupViewController::showPushPop()
{
    if (!m_canShowPushPop || m_pushPopViews.empty() || SceneTransition::isClosing())
        return;
    // A popup that `comesFirst` overtakes the others; without one, the oldest is next.
    auto next = std::ranges::find_if(m_pushPopViews, [](const auto& view) { return view->comesFirst(); });
    if (next == m_pushPopViews.end())
        next = m_pushPopViews.begin();
    // Keeps the popup alive while its entry, and with it the queue's reference, is erased.
    const CCSafeObject<PopupBaseView> view = *next;
    m_pushPopViews.erase(next);
    addPopupView(view);
}

// Notices that pass by themselves

void PopupViewController::addPopFlyHint(FlyHint* hint)
{
    // A hint with the same text as one that is shown or waiting is dropped. A new one is shown at
    // once only if the queue was empty.
    const auto saysTheSame = [&](const auto& other) { return other->getContent() == hint->getContent(); };
    if (std::ranges::any_of(m_flyHints, saysTheSame))
        return;
    m_flyHints.emplace_back(hint);
    if (m_flyHints.size() == 1)
        hint->show();
}

// The hint that ended is taken to be the front of the queue, whatever the argument says; the next
// one is then shown.
void PopupViewController::removePopFlyHint(FlyHint* /*hint*/)
{
    if (m_flyHints.empty())
        return;
    m_flyHints.pop_front();
    if (!m_flyHints.empty())
        m_flyHints.front()->show();
}

void PopupViewController::addPopFightVictory(FightVictory* notice)
{
    if (GlobalData::shared()->victoryNoticeShown)
        return;
    // This reference is given back in `removePopFightVictory`. A notice turned away above was not
    // retained, so it must not be passed there.
    notice->retain();
    notice->show();
}

void PopupViewController::removePopFightVictory(FightVictory* notice)
{
    notice->release();
}

void PopupViewController::addPopOpenBigTileReward(OpenBigTileReward* notice)
{
    // Balanced by the release in `removeOpenBigTileReward`, which is due once for each notice
    // added.
    notice->retain();
    notice->show();
}

void PopupViewController::removeOpenBigTileReward(OpenBigTileReward* notice)
{
    notice->release();
}

Point PopupViewController::getTouchPoint() const
{
    return m_touchSprite->m_touchPoint;
}

void PopupViewController::setTouchPos(const Point& point)
{
    m_touchSprite->m_touchPoint = point;
}
