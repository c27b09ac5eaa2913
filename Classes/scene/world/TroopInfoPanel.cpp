/*
 * Shows a ring of buttons and a running text for one march, and closes itself once the march is
 * gone or its time is over. The panel keeps the march's id and looks the march up again when it
 * needs it, since it can vanish in between. init picks the buttons by whose march it is, and
 * timeCount rewrites the text five times a second. The button handlers open another panel or ask
 * for the recall, then close this one.
 */
#include "scene/world/TroopInfoPanel.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/SoundController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/NameAndPortrait.h"
#include "scene/world/TroopInformationView.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/items/UseCDToolView.h"
#include "view/popup/items/UseToolView.h"

#include <algorithm>

namespace
{
constexpr unsigned usedPlaces = 3;

double timeLeft(const MarchInfo& march)
{
    // In milliseconds; zero or less once the march is due.
    return march.endTime - WorldController::getInstance()->getTime();
}

/** His own, or a rally in which he takes part. */
bool isPlayersMarch(const MarchInfo& march)
{
    // A rally of another player counts when one of the player's own marches names it as its team;
    // any other foreign march does not.
    if (march.isOwn() || march.marchType != MarchMethodType::rally)
        return march.isOwn();
    return std::ranges::any_of(WorldController::getInstance()->marchInfo, [&march](const auto& entry)
                               { return entry.second.team == march.uuid && entry.second.isOwn(); });
}

std::string stateLine(const MarchInfo& march)
{
    // The line ends with a break because timeCount puts the course below it. A march that neither
    // goes out nor returns gets no line, so its course stands alone.
    if (march.stateType == MarchState::returning)
        return localText("108572") + "\n";
    if (march.stateType != MarchState::outbound)
        return {};
    const bool isScout = march.marchType == MarchMethodType::scout;
    return localText(march.marchType == MarchMethodType::trade ? "102280"
                     : isScout                                 ? "108539"
                                                               : "108562") +
           "\n";
}

void playConfirm()
{
    SoundController::sharedSound()->playEffects("ui_confirm");
}
} // namespace

TroopInfoPanel* TroopInfoPanel::create(const std::string& marchUuid)
{
    auto* panel = new TroopInfoPanel(marchUuid);
    // Handed to the pool before init, so that a panel whose init fails is freed as well.
    panel->autorelease();
    return panel->init() ? panel : nullptr;
}

TroopInfoPanel::TroopInfoPanel(std::string marchUuid)
    : NewBaseTileInfo(WorldCityInfo()), m_uuid(std::move(marchUuid))
{
}

bool TroopInfoPanel::init()
{
    NewBaseTileInfo::init(false, true);
    setModelLayerTouchPriority(3);
    const MarchInfo* march = WorldController::getInstance()->findMarch(m_uuid);
    if (!march)
        return false;
    SoundController::sharedSound()->playEffects("world_march");
    if (timeLeft(*march) <= 0)
        return false;

    m_nameAndAlliance->setString(nameWithAlliance(march->allianceAbbr, march->ownerName));
    arrangePlate();
    // A black knight march goes the other way even if it counts as the player's, so it gets
    // neither recall nor speed-up.
    if (isPlayersMarch(*march) && march->marchType != MarchMethodType::blackKnight)
        offerForOwn(*march);
    else
        offerForOthers(*march);
    timeCount(0); // in place of the coordinates of no tile
    schedule(&TroopInfoPanel::timeCount, 0.2f);
    return true;
}

void TroopInfoPanel::arrangePlate()
{
    m_nameAndAlliance->setPosition(0, m_nameAndAlliance->getPositionY() - 2);
    m_infoBG->setScaleY(1.05f);
    m_tilePoint->setPosition(-5, m_tilePoint->getPositionY() - 14);
    m_faveIcon->setVisible(false);
    m_addNode->setVisible(false);
    setPosition(0, getContentSize().height / (isHD() && CCCommonUtils::getIsHDViewPort() ? 60 : 8));
}

void TroopInfoPanel::offerForOwn(const MarchInfo& march)
{
    // A plain march on its way out has recall, troops and speed-up in places 1, 2 and 3. A trade
    // going out has recall in 2 and speed-up in 3; returning, it keeps speed-up alone, in place 1.
    // Other returning marches have troops in 2 and speed-up in 3.
    const MarchMethodType method = march.marchType;
    const bool carriesGoods = method == MarchMethodType::trade || method == MarchMethodType::warehouse;
    const bool isReturning = march.stateType == MarchState::returning;
    if (isReturning && carriesGoods)
    {
        setButtonCount(1);
        setButton(1, "108558", TileButtonSpeedUpMarch, &TroopInfoPanel::clickSpeedUp);
    }
    else
    {
        setButtonCount(isReturning ? 2 : 3);
        // On the way out, a march without troops has its recall in the place of their list.
        const bool listsTroops = isReturning || !(carriesGoods || method == MarchMethodType::scout);
        if (!isReturning && method != MarchMethodType::joinRally)
            setButton(listsTroops ? 1 : 2, method == MarchMethodType::rally ? "115191" : "108556",
                      TileButtonRecallMarch, &TroopInfoPanel::onCallBackClick);
        if (listsTroops)
            setButton(2, "108557", TileButtonTroops, &TroopInfoPanel::onMarchInfoClick);
        setButton(3, "108558", TileButtonSpeedUpMarch, &TroopInfoPanel::clickSpeedUp);
    }
    for (unsigned place = 1; place <= usedPlaces; ++place)
        getButton(place)->setTouchPriority(1);
}

/** An alliance may look at the monsters that besiege it. */
void TroopInfoPanel::offerForOthers(const MarchInfo& march)
{
    // The player's membership is tested first, as without an alliance his empty id could match a
    // march that has no target alliance.
    const bool besieges = march.marchType == MarchMethodType::blackKnight && player().isInAlliance() &&
                          march.targetAllianceId == player().getAllianceId();
    setButtonCount(besieges ? 1 : 0);
    if (besieges)
        setButton(1, "108557", TileButtonMonsterSiege, &TroopInfoPanel::onMarchInfoClick);
}

void TroopInfoPanel::timeCount(float /*seconds*/)
{
    const MarchInfo* march = WorldController::getInstance()->findMarch(m_uuid);
    // Covers a march that was removed before its time, too, and must come first because the lines
    // below use the pointer.
    if (!march || timeLeft(*march) <= 0)
    {
        closeThis();
        return;
    }
    const Point goal = WorldController::getPointByIndex(march->endPointIndex);
    const std::string course =
        march->isOwn() ? std::string("To X:") + CC_ITOA(goal.x) + ", Y:" + CC_ITOA(goal.y)
                       : CCCommonUtils::timeLeftToCountDown(static_cast<int>(timeLeft(*march) / 1000));
    m_tilePoint->setString(stateLine(*march) + course);
}

void TroopInfoPanel::closeThis()
{
    NewBaseTileInfo::closeThis();
    if (WorldMapView* map = WorldMapView::instance())
    {
        map->m_isFollowing = false;
        map->m_followMarchId.clear();
    }
}

// Handlers

bool TroopInfoPanel::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // A touch on a button is refused here and left to the button. Any other is claimed, and its
    // end closes the panel through ccTouchEnded.
    for (unsigned place = 1; place <= usedPlaces; ++place)
        if (isTouchInside(getButton(place), touch))
            return false;
    return true;
}

void TroopInfoPanel::clickSpeedUp(RefObject* /*sender*/, unsigned /*event*/)
{
    playConfirm();
    openPanel(UseCDToolView::create(m_uuid, -1, false, 0, 0));
    closeThis();
}

void TroopInfoPanel::onMarchInfoClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (WorldMapView* map = WorldMapView::instance())
    {
        playConfirm();
        map->addPopupView(TroopInformationView::create(m_uuid));
    }
    closeThis();
}

/** Troops that stay somewhere come home for nothing; turning them on their way takes an item. */
void TroopInfoPanel::onCallBackClick(RefObject* /*sender*/, unsigned /*event*/)
{
    playConfirm();
    const MarchInfo* march = WorldController::getInstance()->findMarch(m_uuid);
    if (!march)
        return;
    ValueDict* recall = ValueDict::create();
    recall->set("marchId", m_uuid);
    // In another state, such as that of a march that turned back while the panel was open, nothing
    // is asked for and only the panel closes.
    if (march->stateType == MarchState::staying)
        WorldMapView::afterMarchCancel(recall);
    else if (march->stateType == MarchState::outbound)
    {
        // The item panel gets the command's name with its parameters, and a rally has a command of
        // its own.
        const char* mode = march->marchType == MarchMethodType::rally ? "march.cancel.rally" : "march.cancel";
        openPanel(UseToolView::create(mode, recall, ""));
    }
    closeThis();
}
