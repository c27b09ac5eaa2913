/*
 * Brings a ship into port while alliance wages, contribution rewards or the login reward are
 * waiting, and sends it out when none are left. updateShipState makes that decision at the start
 * and on each notification, comparing the number of rewards with m_isDocked. On arrival the ship
 * gets a swaying button that opens the alliance's sign view.
 */
#include "scene/cropscene/AllianceShip.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "controller/AllianceManager.h"
#include "controller/PortActController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AllianceSignView.h"
#include "view/shapes/OnStage.h"

namespace
{
constexpr const char* wayIn = "30001";
constexpr const char* wayOut = "30002";
} // namespace

AllianceShip* AllianceShip::create(ShipDir dir)
{
    return createWith<AllianceShip>(&AllianceShip::init, dir);
}

bool AllianceShip::init(ShipDir dir)
{
    if (!Ship::init(dir))
        return false;
    // Stays hidden until the ship has arrived; its visibility is also what getGuideNode goes by.
    m_guideNode = Node::create();
    m_guideNode->setAnchorPoint({0.5f, 0});
    m_guideNode->setContentSize({110, 110});
    m_guideNode->setPosition(0, 110);
    m_guideNode->setVisible(false);
    addChild(m_guideNode);
    setVisible(false);
    observeOnStage(this, AllianceManager::helpNumChange, &AllianceShip::updateShipState);
    // The notification reports changes only, so rewards that already wait need this first call.
    updateShipState();
    return true;
}

void AllianceShip::updateShipState(RefObject* /*unused*/)
{
    const AllianceInfo& alliance = player().allianceInfo;
    // A zero in m_isValid means that the login reward waits. With two wages, no contribution
    // rewards and this one, the count is 3.
    const bool hasLoginReward = PortActController::getInstance()->m_isValid == 0;
    const int count =
        alliance.allianceWageNum + alliance.allianceContributionRewardNum + (hasLoginReward ? 1 : 0);
    // m_isDocked changes when the ship is sent, not when it arrives. Further notifications during
    // the voyage therefore do not start it again.
    if (count > 0 && !m_isDocked)
    {
        setVisible(true);
        setMoveAction(wayIn);
        setMoveDoneFunc([this] { moveDoneCallback(); });
        m_isDocked = true;
    }
    else if (count <= 0 && m_isDocked)
    {
        // The button goes at once, before the ship moves; the ship itself is hidden only at the
        // end of its way.
        m_guideNode->setVisible(false);
        setMoveAction(wayOut);
        setMoveDoneFunc([this] { hideShip(); });
        m_isDocked = false;
    }
}

void AllianceShip::moveDoneCallback()
{
    // The sway of an earlier visit is stopped and its tilt reset, so that the new one starts
    // upright.
    m_guideNode->stopAllActions();
    m_guideNode->setRotation(0);
    m_guideNode->removeAllChildren(); // of the last time
    const float middle = m_guideNode->getContentSize().width / 2;
    Button* button = Button::create(CCLoadSprite::createScale9Sprite("but_03.png"));
    button->setPreferredSize({88, 100});
    button->setAnchorPoint({0.5f, 0});
    button->setPosition(middle, 10);
    button->setTouchPriority(4);
    button->addTargetWithActionForControlEvents(this, &AllianceShip::onClickRecBtn,
                                                ControlEvent::touchUpInside);
    m_guideNode->addChild(button);
    Sprite* icon = CCLoadSprite::createSprite("icon_cargoOk.png");
    icon->setPosition(middle, 70);
    icon->setScale(0.85f);
    m_guideNode->addChild(icon);
    playShakeState();
}

void AllianceShip::playShakeState()
{
    CCCommonUtils::playNodeRotation(m_guideNode);
    m_guideNode->setVisible(true);
}

Node* AllianceShip::getGuideNode()
{
    return m_guideNode->isVisible() ? m_guideNode.getObject() : nullptr;
}

void AllianceShip::onClickRecBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    if (AllianceSignView* view = AllianceSignView::create(0))
        openPanel(view);
    // The tutorial hears of the tap even if no view could be created.
    tellGuide("SMC_", buildId);
}
