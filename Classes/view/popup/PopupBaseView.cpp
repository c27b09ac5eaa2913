/*
 * Gives a popup its dimmed ground, title, window-dependent sizes and its way on and off the
 * screen. `init()` resets the opening state and builds the ground; `addToLayer` then zooms or
 * slides the popup in, and `removeFromLayer` takes it off, at once or after a delay. The zoom ends
 * in `setAniFlag`, which marks the popup as open and runs the waiting callback. The ground may be
 * gone before the popup is, so its setters do nothing without one.
 */
#include "view/popup/PopupBaseView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCModelLayerColor.h"
#include "controller/PopupViewController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/Easings.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "view/popup/hud/UIComponent.h"

namespace
{
constexpr int dimmedOpacity = 175;
// How far a panel gives way to the left when another one slides over it.
constexpr float givingWay = 100;

/** What a popup dims is also out of reach, whatever priorities it has. */
class Ground : public CCModelLayerColor
{
public:
    bool covers(Touch* touch) override { return ccTouchBegan(touch, nullptr); }
};

float windowHeight()
{
    return Director::shared()->getWinSize().height;
}

// The view port is a shared switch that `setIsHDPanel` turns, so the heights below can differ
// before and after that call.
bool isHDLayout()
{
    return isHD() && CCCommonUtils::getIsHDViewPort();
}

void setHeight(Node* node, float height)
{
    if (node)
        node->setContentSize({node->getContentSize().width, height});
}
} // namespace

PopupBaseView* PopupBaseView::create()
{
    auto* view = new PopupBaseView;
    view->autorelease();
    return view;
}

PopupBaseView::PopupBaseView() = default;

PopupBaseView::~PopupBaseView()
{
    // The subclass part is already destroyed here, so listeners get the id and not the popup.
    post(closeEvent, m_viewID);
}

bool PopupBaseView::init()
{
    // Whatever a subclass sets of these before `init()` is lost, such as `setOpenAnimation`.
    // `m_useAnimation` is not reset.
    m_openAnimation = m_aniComplete = m_isSystemMail = m_isHDPanel = false;
    m_aniCompleteCallback = nullptr;
    m_modelLayerOpacity = dimmedOpacity;

    m_modelLayer = createWith<Ground>(&LayerColor::init);
    m_modelLayer->setOpacity(dimmedOpacity);
    m_modelLayer->setColor({0, 0, 0});
    m_modelLayer->setContentSize(Director::shared()->getWinSize());
    m_modelLayer->setAnchorPoint({0.5f, 0.5f});
    // The negative order draws the ground behind the popup's other children.
    addChild(m_modelLayer, -1);

    // An earlier panel may have left the switch on. A popup that wants it calls `setIsHDPanel`
    // after this.
    if (isHDLayout())
        CCCommonUtils::setIsHDViewPort(false);
    return true;
}

void PopupBaseView::onEnter()
{
    showTitle(); // first, as what opens meanwhile has its own
    CCAniNode::onEnter();
}

void PopupBaseView::closeSelf()
{
    PopupViewController::getInstance()->removePopupView(this);
}

void PopupBaseView::pressBack()
{
    PopupViewController* popups = PopupViewController::getInstance();
    if (popups->getCurrViewCount() > 1)
        popups->removePopupView(this);
    else
        popups->goBackPopupView();
}

void PopupBaseView::pressReturn()
{
    PopupViewController::getInstance()->goBackPopupView();
}

void PopupBaseView::setTitleName(const std::string& title, int style)
{
    // Kept even when the popup is not running, for `onEnter` to show; the bar itself is left alone
    // until then.
    m_title = {title, style};
    if (isRunning())
        showTitle();
}

void PopupBaseView::showTitle() const
{
    if (!m_title)
        return;
    const auto& [title, style] = *m_title;
    const uint8_t red = style == 1 ? 255 : 225;
    UIComponent::getInstance()->setPopupTitleName(title, {red, 207, 164});
}

// The dimmed ground

void PopupBaseView::setModelLayerTouchCallback(const std::function<void(Touch*)>& callback)
{
    if (m_modelLayer)
        m_modelLayer->setTouchFunction(callback);
}

void PopupBaseView::setModelLayerDisplay(bool visible)
{
    if (m_modelLayer)
        m_modelLayer->setVisible(visible);
}

void PopupBaseView::setModelLayerOpacity(int opacity)
{
    if (!m_modelLayer)
        return;
    // Keep it within 0 to 255: the cast below wraps, so 300 would become 44.
    m_modelLayerOpacity = opacity;
    m_modelLayer->setOpacity(static_cast<uint8_t>(opacity));
}

void PopupBaseView::setModelLayerColor(const Color3B& color)
{
    if (m_modelLayer)
        m_modelLayer->setColor(color);
}

void PopupBaseView::setModelLayerTouchPriority(int priority)
{
    if (m_modelLayer)
        m_modelLayer->setTouchPriority(priority);
}

void PopupBaseView::setModelLayerPosition(const Point& position)
{
    if (m_modelLayer)
        m_modelLayer->setPosition(position);
}

void PopupBaseView::setModelLayerContentSize(const Size& size)
{
    if (m_modelLayer)
        m_modelLayer->setContentSize(size);
}

void PopupBaseView::removeModelLayer()
{
    if (!m_modelLayer)
        return;
    removeChild(m_modelLayer, true);
    m_modelLayer = nullptr;
}

// Sizes that follow the window

float PopupBaseView::getBGHeight() const
{
    return windowHeight();
}

float PopupBaseView::getNewBGHeight() const
{
    return windowHeight() - getTopBarHei();
}

float PopupBaseView::getExtendHeight() const
{
    // A window 1280 high gives 144 in the normal layout; a window lower than the layout gives a
    // negative number.
    return windowHeight() - (isHDLayout() ? 2048 : 1136);
}

float PopupBaseView::getTopBarHei() const
{
    return isHDLayout() ? 154 : 75;
}

float PopupBaseView::getTopBarHei2() const
{
    return isHDLayout() ? 124 : 45;
}

void PopupBaseView::changeBGHeight(Node* node) const
{
    setHeight(node, getBGHeight());
}

float PopupBaseView::stretchBG(Node* node) const
{
    // Both heights lose their fraction before they are subtracted: from 852.5 to 1136.8 gives 1136
    // - 852 = 284. Unlike `changeBGHeight`, this needs a node that is not null.
    const float before = std::trunc(node->getContentSize().height);
    changeBGHeight(node);
    return std::trunc(node->getContentSize().height) - before;
}

void PopupBaseView::changeNewBGHeight(Node* node) const
{
    setHeight(node, getNewBGHeight());
}

void PopupBaseView::changeBGMaxHeight(Node* node) const
{
    setHeight(node, windowHeight());
}

void PopupBaseView::setIsHDPanel(bool hd)
{
    if (!isHD())
        return;
    m_isHDPanel = hd;
    CCCommonUtils::setIsHDViewPort(hd);
    // Measured after the switch, so that the ground fits the window as it is then.
    setModelLayerContentSize(Director::shared()->getWinSize());
}

bool PopupBaseView::adjustPadScreen()
{
    return CCCommonUtils::isPad();
}

// Opening

void PopupBaseView::addToLayer(int /*x*/, int /*y*/)
{
    m_savedAnchorPoint = getAnchorPoint();
    // Only the zoom counts as opening. A popup that slides in, or just appears, is complete from
    // the start.
    m_aniComplete = !m_useAnimation;
    if (m_useAnimation)
    {
        const Size size = getContentSize();
        // The middle is taken before the anchor changes, so the popup zooms about the place it
        // already fills. At the origin with a size of 640 by 1136 that is (320, 568).
        const Point middle = convertToWorldSpace({size.width / 2, size.height / 2});
        const Point centre = getParent() ? getParent()->convertToNodeSpace(middle) : middle;
        m_openCentreX = static_cast<int>(centre.x);
        m_openCentreY = static_cast<int>(centre.y);
        setIgnoreAnchorPointForPosition(false);
        setAnchorPoint({0.5f, 0.5f});
        setScale(0.5f);
        setPosition(m_openCentreX, m_openCentreY);
        // Grows a little past its size and settles back, 0.25 seconds in all.
        runAction(Sequence::create(ScaleTo::create(0.15f, 1.05f), ScaleTo::create(0.1f, 1),
                                   VoidCallback::create(this, &PopupBaseView::setAniFlag)));
    }
    else if (m_openAnimation)
    {
        // Starts its own width to the right: with a width of 640 and a place at x 0, it runs from
        // 640 to 0.
        const Point place = getPosition();
        setPositionX(place.x + getContentSize().width);
        runAction(EaseSineOut::create(MoveTo::create(0.3f, place)));
    }
}

/** The zoom is over: back to the anchor of before, without a move on the screen. */
void PopupBaseView::setAniFlag()
{
    const Size size = getContentSize();
    // Worked out while the middle is still the anchor. With a size of 640 by 1136, the middle at
    // (320, 568) and a saved anchor of (0, 0), the popup goes back to (0, 0).
    const Point place =
        convertToWorldSpace({size.width * m_savedAnchorPoint.x, size.height * m_savedAnchorPoint.y});
    setPosition(getParent() ? getParent()->convertToNodeSpace(place) : place);
    setIgnoreAnchorPointForPosition(false);
    setAnchorPoint(m_savedAnchorPoint);
    m_aniComplete = true;
    // Emptied before the call, so it runs once; a callback set from inside it runs at once, as the
    // popup is already complete.
    if (const auto callback = std::exchange(m_aniCompleteCallback, nullptr))
        callback();
}

bool PopupBaseView::isAniComplete()
{
    return m_aniComplete;
}

void PopupBaseView::setAniCompleteCallback(const std::function<void()>& callback)
{
    // There is room for one callback: a later one replaces one that still waits.
    if (!m_aniComplete)
        m_aniCompleteCallback = callback;
    else if (callback)
        callback();
}

void PopupBaseView::setReturnPlayAnim()
{
    // The panel jumps 100 to the left and glides back to where it was.
    const Point place = getPosition();
    setPositionX(place.x - givingWay);
    runAction(Sequence::create(EaseSineOut::create(MoveTo::create(0.2f, {place.x + givingWay, place.y})),
                               VoidCallback::create(this, &PopupBaseView::playReturnFinish)));
}

void PopupBaseView::playReturnFinish()
{
    // Sets x to 0 whatever the place was before, so this suits popups that rest at the left edge.
    setPositionX(0);
}

// Leaving

void PopupBaseView::removeFromLayer(bool cleanup, bool isNewMailListPopup)
{
    if (!isNewMailListPopup)
        return onRemoveAnimationPlayBack(cleanup);
    // The shell's mail list slides over the popup first.
    LOG_HERE("isNewMailListPopup");
    // The dimming goes at once, while the popup itself stays for another 0.8 seconds.
    setModelLayerOpacity(0);
    LOG_HERE("width %f", static_cast<double>(getContentSize().width));
    runAction(Sequence::create(DelayTime::create(0.8f),
                               VoidCallback::create(this, &PopupBaseView::onRemoveAniCallBack)));
}

void PopupBaseView::onRemoveAniCallBack()
{
    onRemoveAnimationPlayBack(true);
}

void PopupBaseView::onRemoveAnimationPlayBack(bool /*cleanup*/)
{
    // Leaving the parent may drop the last reference, and members are still used after that.
    const KeepAlive keepAlive(this);
    if (getParent())
    {
        removeFromParent(true);
        if (m_modelLayer)
            m_modelLayer->removeFromParent(true);
    }
    else
        removeAllChildren(true);
    m_modelLayer = nullptr;
}
