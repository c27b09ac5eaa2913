#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/TitansCommands.h"
#include "Net/command/TrainDragonCommands.h"
#include "controller/ActivityController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/SceneController.h"
#include "controller/SoundController.h"
#include "controller/ToolController.h"
#include "controller/TrainDragonController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/SpeBuild.h"
#include "view/popup/DailyActive/DailyActiveView.h"
#include "view/popup/DailyActive/Training1View.h"
#include "view/popup/alliance/JoinAllianceView.h"
#include "view/popup/army/NewTroopsView.h"
#include "view/popup/buildings/ChooseUnlockBigTile.h"
#include "view/popup/city/TileOpenView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/dragonBattle/DragonBattleJoinView.h"
#include "view/popup/events/PortActView.h"
#include "view/popup/facebook/BaoZangView.h"
#include "view/popup/offers/MonthCardView.h"
#include "view/popup/store/MerchantView.h"
#include "view/titans/QBTitansModel.h"
#include "view/titans/QBTitansPopupView.h"

#include <algorithm>
#include <iterator>

// What a tap on a special building or a closed zone does.

namespace
{
constexpr int allianceZone = 9986;

void play(const char* sound)
{
    SoundController::sharedSound()->playEffects(sound);
}

void tell(const std::string& text, const std::string& icon = "")
{
    CCCommonUtils::flyHint(icon, "", text);
}

/** Where the camera goes, seen from a zone's sign. */
Point cameraOffset(int zone)
{
    switch (zone)
    {
    case 9993:
        return {-500, 100};
    case 9995:
        return {-170, 30};
    case 9996:
        return {-100, 70};
    case 9990:
        return {0, 10};
    default:
        return {-200, 100};
    }
}
} // namespace

bool SpeBuild::touchInTouchNode(Touch* touch)
{
    return isTouchInside(m_touchNode, touch);
}

bool SpeBuild::touchesBubble(Touch* touch) const
{
    return m_popNode->isVisible() && m_popTouchNode && m_popTouchNode->getParent() == m_popNode &&
           isTouchInside(m_popTouchNode, touch);
}

bool SpeBuild::ccTouchBegan(Touch* touch)
{
    m_touchedPopKey.clear();
    const bool isShip = m_buildId == monthCardShip && m_shipNode && canClickShip();
    if ((isShip || m_buildId == tavern) && touchesBubble(touch))
    {
        m_touchedPopKey = m_popIconKey;
        return true;
    }
    return (isShip && isTouchInside(m_shipNode, touch)) || touchInTouchNode(touch);
}

void SpeBuild::ccTouchEnded(Touch* touch)
{
    if (!m_canClick)
        return;
    const bool isShip =
        m_buildId == monthCardShip && m_shipNode && canClickShip() && isTouchInside(m_shipNode, touch);
    m_canClick = false;
    setGary();
    if (isShip)
        scheduleOnce(&SpeBuild::clickShip, 0.1f);
    else
        scheduleOnce(&SpeBuild::onClickThis, 0.1f);
}

// The highlight

void SpeBuild::setGary()
{
    for (RefObject* sprite : *m_sprites)
        static_cast<Sprite*>(sprite)->setHighlighted(true);
    if (m_buildId == militaryFlag)
        playTimeline("Click");
}

void SpeBuild::setWhite()
{
    for (RefObject* sprite : *m_sprites)
        static_cast<Sprite*>(sprite)->setHighlighted(false);
}

void SpeBuild::playShadow()
{
    for (RefObject* object : *m_sprites)
    {
        auto* sprite = static_cast<Sprite*>(object);
        if (sprite->isVisible())
            sprite->runAction(RepeatForever::create(
                Sequence::create(HighlightIn::create(0.5f), HighlightOut::create(0.5f))));
    }
}

void SpeBuild::stopShadow()
{
    for (RefObject* object : *m_sprites)
    {
        auto* sprite = static_cast<Sprite*>(object);
        sprite->stopAllActions();
        sprite->setHighlighted(false);
    }
}

// The click

void SpeBuild::onClickThis(float /*unused*/)
{
    setWhite();
    scheduleOnce(&SpeBuild::onCanClick, 0.2f);
    switch (m_buildId)
    {
    case brotherhood:
        play("city_building");
        openFriends();
        break;
    case militaryFlag:
        play("city_details");
        openPanel(NewTroopsView::create());
        break;
    case eventHall:
        play("city_welfare");
        ActivityController::getInstance()->openActivityView();
        break;
    case goldMine:
        play("city_building");
        LOG_INFO("click gold mine");
        break;
    case tavern:
        play("city_welfare");
        if (m_touchedPopKey == "training")
            openPanel(Training1View::create());
        else if (m_touchedPopKey == "baozang")
            openPanel(BaoZangView::create(0));
        else
            openPanel(DailyActiveView::create());
        break;
    case constructionNotice:
        play("city_building");
        tell(localText("119000"));
        break;
    case merchant:
        clickMerchant();
        break;
    case monthCardShip:
        play("city_building");
        if (m_touchedPopKey == "monthcard")
            openPanel(MonthCardView::create());
        else if (m_touchedPopKey == "qiandao")
            openPanel(PortActView::create(0, 0));
        else if (ImperialScene* city = SceneController::getInstance()->getImperialScene())
            city->onShowSpeBtnsView(m_posX + m_width / 2, m_posY + 120, m_buildId);
        break;
    case cargoShip:
    case tent:
        play("city_building");
        onClickRecBtn(nullptr, 0);
        break;
    case dragonBattle:
        LOG_INFO("click dragon building");
        openPanel(DragonBattleJoinView::create());
        break;
    case monthCardBuilding:
        play("city_building");
        openPanel(MonthCardView::create());
        break;
    case titans:
        play("city_welfare");
        QBTitansModel::shared()->clearFriend();
        SpriteFrameCache::shared()->addSpriteFramesWithFile("Titans/Titans.plist");
        (new QBTitansOpenCommand)->sendAndRelease();
        openPanel(QBTitansPopupView::create());
        break;
    case dragonTraining: // its dragon lives there
        play("city_building");
        if (TrainDragonController::getInstance()->m_dragonMap.empty())
            OldUserGetDragon::askOnce();
        SceneController::getInstance()->gotoScene(SceneController::sceneDragonValley);
        break;
    default:
        if (isZone())
            clickZone();
        break;
    }
}

void SpeBuild::clickMerchant()
{
    constexpr int gone = 2;
    if (FunBuildController::getInstance()->getMainCityLv() <= 5)
    {
        tell(localText("106054"));
        return;
    }
    if (!isVisible())
        return;
    play("city_building");
    if (ToolController::getInstance()->getMerchante_state() == gone)
    {
        tell(localText("104940"));
        return;
    }
    openPanel(MerchantView::create());
    tellGuide("SMC_", m_buildId);
}

void SpeBuild::clickZone()
{
    play("ui_confirm");
    if (m_buildId == allianceZone && !player().isInAlliance())
    {
        YesNoDialog* dialog = YesNoDialog::show(localText("7100352"), [self = CCSafeObject<SpeBuild>(this)]
                                                { self->onYesNoDialongCallBack(); });
        if (dialog)
        {
            dialog->setYesButtonTitle(localText("7100218"));
            dialog->setNoButtonTitle(localText("113993"));
            dialog->showCancelButton();
        }
        return;
    }
    const int level = openingLevel();
    if (FunBuildController::getInstance()->getMainCityLv() < level)
    {
        tell(localText("102118", {std::to_string(level)}), "lock-trees_1.png");
        return;
    }
    post(ImperialScene::savePosition);
    if (ImperialScene* city = SceneController::getInstance()->getImperialScene())
    {
        const Point sign = corner() + (m_signNode ? m_signNode->getPosition() : Point());
        const Point offset = cameraOffset(m_buildId);
        city->onMoveToPos(static_cast<float>(static_cast<int>(sign.x)) + offset.x,
                          static_cast<float>(static_cast<int>(sign.y)) + offset.y, 6, 0.25f,
                          byScreen(0.8f, 1.2f), false);
        city->setEndMoveSavePos(true);
    }
    openBigTile();
    tellGuide("MC_", m_buildId);
}

void SpeBuild::openBigTile(float /*unused*/)
{
    FunBuildController* buildings = FunBuildController::getInstance();
    if (!buildings->isNumLimitTile(m_buildId))
        openPanel(TileOpenView::create(m_buildId));
    else if (buildings->canUnlockInnerCityTile(m_buildId))
        openPanel(ChooseUnlockBigTile::create(m_buildId));
}

void SpeBuild::onYesNoDialongCallBack()
{
    openPanel(JoinAllianceView::create(11));
}

void SpeBuild::digMineSuccess(RefObject* /*unused*/)
{
    checkMine();
}
