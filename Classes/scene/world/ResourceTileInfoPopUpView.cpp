/*
 * Shows how gathering on one field goes and keeps the figures current while the panel is on stage.
 * After the layout has bound its labels, refreshView fills in what stays fixed, sizes the
 * background and calls update for the first figures. From then on update recounts the gathered
 * amount and the boost countdown, and closes the panel once the field's owner differs from
 * m_owner. On the player's own field a troop grid is added as well: a march is looked up, its
 * details are requested, and troopDataBack fills m_troops and reloads the grid.
 */
#include "scene/world/ResourceTileInfoPopUpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/WorldMarchCommands.h"
#include "controller/LocalController.h"
#include "controller/RewardController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/ArmyInfo.h"
#include "model/EffectId.h"
#include "model/PlayerInfo.h"
#include "model/ToolInfo.h"
#include "scene/world/TileActions.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/hud/UIComponentOpening.h"
#include "view/popup/items/UseItemStatusView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>

namespace
{
// showSpeed adds the values of these effects together as percentages. An effect that is not listed
// here counts towards the base speed instead of the bonus.
constexpr int gatheringEffects[] = {EffectId::gatheringSpeed, EffectId::moreGatheringSpeed};

constexpr int baseHeight = 260;
// This height is fixed, so a taller introduction takes room from the troop list rather than making
// the panel longer.
constexpr int heightWithTroops = 640;

/** Where a line that begins at the label's place ends. */
float endOf(const Bound<CCLabelQJ>& label)
{
    // When the language's font cannot be measured, a width of 300 before scaling is assumed. A
    // label at x = 20 with a scale of 0.5 then ends at 20 + 150 = 170.
    const bool isMeasured =
        CCLabelQJ::canBeSupportedWithBmpFont(LocalController::shared()->getLanguageFileName());
    return label->getPositionX() +
           label->getOriginScaleX() * (isMeasured ? label->getContentSize().width : 300);
}
} // namespace

ResourceTileInfoPopUpView* ResourceTileInfoPopUpView::create(WorldCityInfo& tile)
{
    auto* view = new ResourceTileInfoPopUpView(tile);
    view->autorelease();
    return view->init() ? view : nullptr;
}

// The owner's name is copied because the tile itself can change while the panel is open; update
// compares the two.
ResourceTileInfoPopUpView::ResourceTileInfoPopUpView(WorldCityInfo& tile)
    : m_field(tile), m_owner(tile.ownerName)
{
}

ResourceTileInfoPopUpView::~ResourceTileInfoPopUpView() = default;

bool ResourceTileInfoPopUpView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    // The arrow and the distance stay hidden while the panel is up; onExit has the map update them
    // again.
    if (const WorldMapView* map = WorldMapView::instance())
        CCCommonUtils::setNodeShow(false, 2, map->m_directionArrow, map->m_distanceLabel);
    loadLayout(this, "TipsView");
    touchesOnStage(this, 1, Swallow::no);
    whileOnStage([this] { scheduleUpdate(); }, [this] { unscheduleUpdate(); });
    // This has to follow loadLayout, which binds the labels that refreshView writes to.
    refreshView();
    return true;
}

// Bindings

bool ResourceTileInfoPopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_totalNode, m_buildBG, m_nameAndLevelText, m_icon, m_capLabel, m_capText, m_speedText,
                 m_speedAddText, m_speedTimeText, m_toolUseBtn, m_alreadyGetText, m_smalIntoTxt, m_introText,
                 m_line, m_troopTitleText, m_listContainer);
}

void ResourceTileInfoPopUpView::onExit()
{
    if (WorldMapView* map = WorldMapView::instance())
        map->updateDirection();
    PopupBaseView::onExit();
}

// Data

void ResourceTileInfoPopUpView::refreshView()
{
    const WorldCityInfo& field = *m_field;
    const int kind = static_cast<int>(field.resourceType);
    m_troopTitleText->setString(localText("108638"));
    m_icon->removeAllChildren();
    m_icon->addChild(CCCommonUtils::setSpriteMaxSize(
        CCLoadSprite::createSprite(CCCommonUtils::getResourceIconByType(kind)), 30));
    const Point place = WorldController::getPointByIndex(field.cityIndex);
    m_nameAndLevelText->setString(
        localText("108634") + std::to_string(field.resourceLevel) + " " +
        CCCommonUtils::getResourceProductByType(kind) +
        CCCommonUtils::format("(%d,%d)", static_cast<int>(place.x), static_cast<int>(place.y)));
    // The placeholder of this text is left blank, because the amount has a label of its own,
    // m_capText.
    m_capLabel->setString(localText("108870", {""}));
    m_capText->setString(CC_CMDITOA(field.resourceAmount));
    showSpeed();
    m_smalIntoTxt->setString(localText("135010"));
    m_introText->setString("");
    showBoostButton();

    // The old size is read before the background is resized, as the shift at the end needs the
    // difference between the two heights.
    const Size before = m_buildBG->getContentSize();
    const int introHeight = static_cast<int>(m_introText->getShownSize().height + 15);
    const bool isOwn = field.ownerName == player().name;
    const int height = isOwn ? heightWithTroops : baseHeight + introHeight;
    m_buildBG->setContentSize(Size(before.width, height));
    if (isOwn)
        addTroopGrid(introHeight);
    else
        m_troopTitleText->setVisible(false);
    // Fills the changing figures at once instead of leaving them for the next frame. It comes
    // after showBoostButton, since update looks at whether the button is visible.
    update(0);
    const int growth = height - static_cast<int>(before.height);
    // The content moves by half of the growth. If the layout's background were 260 high, the
    // player's own field would grow it by 380 to 640 and shift the content by 190.
    m_totalNode->moveBy(0, static_cast<float>(growth / 2));
}

/** The server tells only the whole speed; the share of the player's bonuses is worked out from them. */
void ResourceTileInfoPopUpView::showSpeed()
{
    // The tile holds the speed per second and the panel shows it per hour.
    const int total = static_cast<int>(std::lround(m_field->gatherSpeed * 3600.0));
    // The factor starts from 1 plus the zone's effect, which is already a fraction, while the
    // effects added below are percentages and are divided by 100.
    double factor = 1 + WorldController::getInstance()->getHoldZoneResEffByTargetIndex(m_field->cityIndex);
    for (const int effect : gatheringEffects)
        factor += CCCommonUtils::getEffectValueByNum(effect) / 100.0;
    // Nothing speeds up the gathering of gold.
    const bool hasBonus = static_cast<int>(m_field->resourceType) != RewardController::gold && factor > 0;
    // Dividing by the factor gives the speed without bonuses. A total of 1500 with effects of 20
    // and 5 has the factor 1.25, so the base is 1200 and the bonus 300. A factor below 1 gives a
    // negative bonus: 900 at 0.75 is shown as 1200 and a red "- 300/h".
    const int bonus = hasBonus ? static_cast<int>(std::lround(total - total / factor)) : 0;

    m_speedText->setString(localText("108869", {CC_CMDITOA(total - bonus)}));
    if (bonus == 0)
        return;
    m_speedAddText->setString((bonus > 0 ? "+ " : "- ") + CC_CMDITOA(std::abs(bonus)) + "/h");
    m_speedAddText->setColor(bonus > 0 ? Color3B{0, 255, 0} : Color3B{255, 0, 0});
    // The place depends on the width of m_speedText, so that label must have its text first.
    m_speedAddText->setPositionX(endOf(m_speedText) + 10);
}

void ResourceTileInfoPopUpView::showBoostButton()
{
    // Gold cannot be boosted, so it gets a fixed text where the countdown would be, and no button.
    const bool isGold = integerOf(m_field->subTypeText) == RewardController::gold;
    m_toolUseBtn->setVisible(!isGold);
    if (isGold)
        return m_speedTimeText->setString(localText("135011"));
    m_toolUseBtn->setTitleForState(localText("102359"), ControlState::normal);
    // The popup that the button opens reads these lists.
    auto& lists = ToolController::getInstance()->m_statusItemLists;
    // The lists belong to the shared controller, so whatever was left in them is dropped before
    // they are filled for this panel.
    lists.clear();
    for (const int status : {1, 2, 3, 4, 6, 7, 8, 14})
        lists[status] = CCCommonUtils::getTypeArray(status);
}

void ResourceTileInfoPopUpView::update(float /*seconds*/)
{
    const WorldCityInfo& field = *m_field;
    if (field.ownerName != m_owner) // the troops have left
        return closeSelf();
    // The troops cannot carry more than their load: with 5300 worked out and a load of 5000, the
    // panel shows 5000.
    const int gathered = std::min(gatheredOn(field), field.gatherLoad);
    m_alreadyGetText->setString(localText("108868", {CC_CMDITOA(gathered)}));
    if (static_cast<int>(field.resourceType) != RewardController::gold)
    {
        const bool isBoosted = CCCommonUtils::hasSpeedEffect(ToolInfo::gatheringStatus);
        // Without a running boost the countdown stands at zero.
        const int seconds =
            isBoosted ? static_cast<int>(CCCommonUtils::getSpeedEffectTime(ToolInfo::gatheringStatus)) : 0;
        m_speedTimeText->setString(localText("102361") + CCCommonUtils::timeLeftToCountDown(seconds));
    }
    if (!m_toolUseBtn->isVisible())
        return;
    // The countdown's text can change its width, so the button is placed anew on every update, 60
    // beyond the end of the text.
    m_toolUseBtn->setPositionX(endOf(m_speedTimeText) + 60);
    // In Russian the button moves to the row of the gathered amount.
    if (LocalController::shared()->getLanguageFileName() == "ru")
        m_toolUseBtn->setPositionY(m_alreadyGetText->getPositionY());
}

// The troops

void ResourceTileInfoPopUpView::addTroopGrid(int introHeight)
{
    m_troopTitleText->setPositionY(m_line->getPositionY() - 30);
    // What the upper part and the margins leave goes to the list: with an introHeight of 15 that
    // is 600 - 260 - 15 - 80 = 245.
    m_listContainer->setContentSize(
        Size(m_listContainer->getContentSize().width, 600 - baseHeight - introHeight - 80));
    m_listContainer->setPositionY(-300 - m_buildBG->getPositionY());
    // The grid keeps no troops of its own. Both functions read m_troops whenever they are called,
    // so a change to it needs a reloadData.
    m_grid = ListView::in(
        m_listContainer, {165, 210}, [this] { return m_troops.size(); },
        [this](int i) { return m_grid->cell<ResourceTroopInfo>(m_troops[i]); });
    m_grid->setColumns(3);
    // The request goes out last, because its answer is shown through m_grid.
    getTroopData();
}

/** Others may be marching on the field, too. */
void ResourceTileInfoPopUpView::getTroopData()
{
    std::string uuid;
    for (const auto& [key, march] : WorldController::getInstance()->marchInfo)
    {
        if (march.endPointIndex != m_field->cityIndex)
            continue;
        // Each march towards this field overwrites the uuid, and only the player's own march that
        // is staying there ends the search. Without such a march the last match in the map's order
        // is used, and with no match the uuid stays blank.
        uuid = march.uuid;
        if (march.isOwn() && march.stateType == MarchState::staying)
            break;
    }
    request(this, new WorldMarchDetailUpdateCommand(uuid)).then(&ResourceTileInfoPopUpView::troopDataBack);
}

void ResourceTileInfoPopUpView::troopDataBack(ValueDict* march)
{
    // A new answer replaces the old troops instead of adding to them. An answer without a uuid
    // leaves the grid with nothing to show.
    m_troops.clear();
    if (march->has("uuid"))
    {
        for (const ValueDict* soldier : march->records("soldiers"))
            m_troops.push_back({soldier->getText("armyId"), soldier->getInt("count")});
    }
    m_grid->reloadData();
}

// Handlers

bool ResourceTileInfoPopUpView::isOnBoostButton(Touch* touch) const
{
    // A hidden button still covers an area, so its visibility is tested first; otherwise a touch
    // there would open the boost popup for gold.
    return m_toolUseBtn->isVisible() && isTouchInside(m_toolUseBtn, touch);
}

bool ResourceTileInfoPopUpView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Touches on the panel but off the button are refused here, so ccTouchEnded hears nothing of
    // them.
    return isOnBoostButton(touch) || !isTouchInside(m_buildBG, touch);
}

void ResourceTileInfoPopUpView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The place where the finger lifts decides. A touch that begins outside and ends on the panel,
    // off the button, does nothing.
    if (isOnBoostButton(touch))
        onToolUseBtnClick();
    else if (!isTouchInside(m_buildBG, touch))
        closeSelf();
}

void ResourceTileInfoPopUpView::onToolUseBtnClick()
{
    // The panel closes before the next one opens, and nothing after this line uses its members.
    closeSelf();
    openPanel(UseItemStatusView::create(ToolInfo::gatheringStatus, localText("101406"), localText("101448")));
}

// One type of soldiers

ResourceTroopInfo* ResourceTroopInfo::create(const Troop& troop)
{
    return createWith<ResourceTroopInfo, ResourceTroopInfo, const Troop&>(&ResourceTroopInfo::init, troop);
}

bool ResourceTroopInfo::init(const Troop& troop)
{
    useSheets(this, {204});
    loadLayout(this, "TroopArmyCell");
    setData(troop);
    return true;
}

bool ResourceTroopInfo::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_nameTxt, m_numTxt, m_iconNode, m_levelNode);
}

// Both picture nodes are emptied before they are filled, so a cell can be given another troop
// without old pictures remaining beneath the new ones.
void ResourceTroopInfo::setData(const Troop& troop)
{
    m_nameTxt->setString(CCCommonUtils::getNameById(troop.armyId));
    m_numTxt->setString(CC_CMDITOA(troop.count));
    m_iconNode->removeAllChildren();
    const auto& armies = GlobalData::shared()->armyMap;
    // A type missing from armyMap keeps its name, count and level but gets no portrait.
    if (const auto army = armies.find(troop.armyId); army != armies.end())
    {
        Sprite* head = CCLoadSprite::createSprite(army->second.getHeadIcon());
        head->setPositionY(-10);
        m_iconNode->addChild(CCCommonUtils::setSpriteMaxSize(head, 110));
    }
    m_levelNode->removeAllChildren();
    // The last two digits of the id count tiers from 0, and the numeral counts from 1: an id of
    // 1203 gives 3 and shows the numeral for 4.
    const int tier = wholeOf(troop.armyId) % 100;
    m_levelNode->addChild(CCCommonUtils::getRomanSprite(tier + 1));
}
