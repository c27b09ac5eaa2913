/*
 * Shows a banner with a hint and a downloaded picture, and takes itself away again. It starts
 * hidden and monitorPic() looks twice a second for the picture. Once that is there, onGameTick()
 * widens the clip node step by step, and a last timer removes the banner. If the picture stays
 * away too long, the banner leaves unseen and marks itself as due again. A touch that ends outside
 * it closes it early.
 */
#include "scene/world/QJShakeGuideLayer.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCClipNode.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/GUI/ZVHeadImgNode.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr const char* showingsKey = "shakeGuideTime";
constexpr int pictureWait = 10; // seconds
constexpr float openTime = 8;

struct Measures
{
    int width;
    int height;
    int closedWidth;
    int step; // of the opening
};

// On the smaller screen the clip grows from 140 by 100 a tick: 240, 340 and so on to 640. The
// sixth tick reaches 740, which is past 670, and ends the opening.
Measures measures()
{
    return isHD() ? Measures{1536, 320, 240, 200} : Measures{670, 150, 140, 100};
}

// The world clock runs in milliseconds.
int worldSeconds()
{
    return static_cast<int>(WorldController::getInstance()->getTime() / 1000);
}

// Showings 0, 1 and 2 have fixed hints; from 3 on, or with a negative count, one of six is drawn
// at random.
const char* chooseHint(int showings)
{
    constexpr const char* firstHints[] = {"113100", "113108", "113103"};
    constexpr const char* hints[] = {"113100", "113101", "113102", "113103", "113108", "113109"};
    if (showings >= 0 && showings < std::ssize(firstHints))
        return firstHints[showings];
    const char* hint = hints[lrand48() % std::ssize(hints)];
    LOG_INFO("shake hint %s", hint);
    return hint;
}

/** Whether the touch is on one of the map's controls that the banner may lie over. */
bool isOnCoveredControl(Touch* touch)
{
    UIComponent* hud = UIComponent::getInstance();
    if (isTouchInside(hud->m_miniBG, touch) || isTouchInside(hud->m_coordBG, touch) ||
        isTouchInside(hud->m_faveBG, touch) || isTouchInside(hud->m_skillBG, touch))
        return true;
    // Without a map there is no arrow to test, but the home button below still counts.
    const WorldMapView* map = WorldMapView::instance();
    Sprite* arrow = map ? map->m_directionArrow : nullptr;
    if (arrow && arrow->isVisible() && isTouchInside(arrow, touch))
        return true;
    // The home button matters only while the player looks at another kingdom.
    return !WorldController::isInSelfServer(player().currentServerId) &&
           isTouchInside(hud->m_goHomeBtn, touch);
}
} // namespace

QJShakeGuideLayer* QJShakeGuideLayer::create()
{
    return createWith<QJShakeGuideLayer>(&QJShakeGuideLayer::initData);
}

bool QJShakeGuideLayer::initData()
{
    setVisible(false);
    m_visibleWidth = measures().closedWidth;
    useSheets(this, {500});
    // Binds the layout's nodes, so it must come before loadPicture() and the hint text, which use
    // them.
    CCBLoadFile("shakeGuideLayer", this, this);
    touchesOnStage(this, 1, Swallow::yes);

    loadPicture();
    schedule(&QJShakeGuideLayer::monitorPic, 0.5f);
    m_startTime = worldSeconds();

    // The count goes up as soon as the banner is built, even if its picture never arrives.
    const int showings = UserDefaults::shared()->getInt(showingsKey);
    m_hintText->setString(localText(chooseHint(showings)));
    UserDefaults::shared()->setInt(showingsKey, showings + 1);

    m_clipNode = CCClipNode::create(measures().width, measures().height);
    m_clipNode->setAnchorPoint({0, 0});
    addChild(m_clipNode);
    // The background moves under the clip node, which cuts it to the opened width. It leaves its
    // old parent first, since a node can have only one, and stays hidden until the first opening
    // tick.
    if (m_bgNode)
    {
        m_bgNode->setVisible(false);
        m_bgNode->removeFromParent();
        m_clipNode->addChild(m_bgNode);
    }
    return true;
}

bool QJShakeGuideLayer::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_head, m_bgNode, m_touchNode, m_hintText);
}

// Without a name no picture is requested, and monitorPic() gives up after its wait.
void QJShakeGuideLayer::loadPicture()
{
    const auto names = CCCommonUtils::splitString(GlobalData::shared()->shakeGuideText, "|");
    if (names.empty())
        return;
    const std::string url = CCCommonUtils::getShakePicUrl(names[lrand48() % names.size()]);
    ZVHeadImgNode::create()->initHeadImgUrl2(m_head, url, 1, 100, true);
    LOG_INFO("shake picture %s", url.c_str());
}

void QJShakeGuideLayer::monitorPic(float /*seconds*/)
{
    if (isPicBack())
    {
        setVisible(true);
        unschedule(&QJShakeGuideLayer::monitorPic);
        schedule(&QJShakeGuideLayer::onGameTick, 0.01f);
    }
    else if (worldSeconds() - m_startTime > pictureWait)
    {
        unschedule(&QJShakeGuideLayer::monitorPic);
        UserDefaults::shared()->setInt(lastShownKey, -1); // the map offers it again
        removeOneself(0);
    }
}

void QJShakeGuideLayer::onGameTick(float /*seconds*/)
{
    m_visibleWidth += measures().step;
    if (m_visibleWidth >= measures().width)
    {
        unschedule(&QJShakeGuideLayer::onGameTick);
        // The banner stays for openTime seconds, counted from the end of the opening.
        scheduleOnce(&QJShakeGuideLayer::removeOneself, openTime);
        return;
    }
    m_clipNode->setContentSize({static_cast<float>(m_visibleWidth), m_clipNode->getContentSize().height});
    m_bgNode->setVisible(true);
}

void QJShakeGuideLayer::removeOneself(float /*seconds*/)
{
    removeFromParent();
}

// Touches outside are claimed so that ccTouchEnded() can close the banner. On the banner, a touch
// over a covered map control is claimed and swallowed, so the control beneath does not react;
// others pass through.
bool QJShakeGuideLayer::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_touchNode, touch))
        return true;
    return WorldController::getInstance()->isInWorld && !WorldMapView::isMiniMapModel() &&
           isOnCoveredControl(touch);
}

void QJShakeGuideLayer::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_touchNode, touch))
    {
        unscheduleAllSelectors();
        removeOneself(0);
    }
}
