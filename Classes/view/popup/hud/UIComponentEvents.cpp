/*
 * Decides which offers and events have an icon on the main interface, and brings the interface up
 * to date when new data arrives. The conditions are read from the controllers and the global data
 * at the moment of the call, so a method has to be called again once its data changes. The offer
 * methods empty or reuse their node before they fill it, which lets them run repeatedly without
 * piling up icons. A general refresh runs from refreshUIComponent through refreshInit to
 * refreshRecords, which calls the single updates in turn.
 */
#include "view/popup/hud/UIComponent.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "controller/ActivityController.h"
#include "controller/FunBuildController.h"
#include "controller/GoldExchangeController.h"
#include "controller/LotteryController.h"
#include "controller/LuaController.h"
#include "controller/PhasedQuestController.h"
#include "controller/RepayController.h"
#include "controller/TestFeedBackController.h"
#include "engine/director/Director.h"
#include "model/OfficeInfo.h"
#include "model/PlayerInfo.h"
#include "view/popup/hud/UIComponentOpening.h"
#include "view/popup/offers/ActivityBox.h"
#include "view/popup/offers/PanicBuying.h"
#include "view/popup/offers/RandPackBox.h"
#include "view/popup/offers/RepayIcon.h"
#include "view/popup/quests/PhasedQuestIcon.h"
#include "view/shapes/Particles.h"

#include <algorithm>

// Offers

static void fill(Node* entry, Node* icon, const Point& place)
{
    // The entry shows even without an icon; the null test merely skips placing and adding it.
    entry->setVisible(true);
    if (!icon)
        return;
    icon->setPosition(place);
    entry->addChild(icon);
}

/** Whether a pack on sale fits; the general version of the game sells nothing. */
static bool isAnyPackOnSale(bool (*fits)(const GoldExchangeItem& pack))
{
    const GlobalData* data = GlobalData::shared();
    if (data->publishChannel == "common")
        return false;
    // Read once, so that the packs are measured against the same moment. A pack whose end equals
    // now is already over.
    const int now = worldTime();
    return std::ranges::any_of(data->goldExchangeItems,
                               [&](const auto& entry)
                               {
                                   const GoldExchangeItem& pack = entry.second;
                                   return pack.popup != 0 && now < pack.end && fits(pack);
                               });
}

static bool isRecharge(const GoldExchangeItem& pack)
{
    if (pack.bought)
        return false;
    // Type "3" needs no more than an image name other than "close".
    if (pack.type == "3")
        return pack.popup_image != "close";
    // Type "1" is stricter: the image name must be neither "hide" nor empty, and these tests come
    // before the Lua side is asked about it.
    return pack.type == "1" && pack.popup_image != "hide" && !pack.popup_image.empty() &&
           LuaController::getInstance()->showNoramlIcon(pack.popup_image);
}

static bool isFlashSale(const GoldExchangeItem& pack)
{
    return pack.type == "6" && pack.popup_image != "close";
}

void UIComponent::resetGoldActivityBox(RefObject* /*object*/)
{
    m_rechargeNode->removeAllChildren();
    // Swaps between 0 and 1 at each call, as 1 - 0 = 1 and 1 - 1 = 0, even when nothing is on
    // sale. This holds as long as the field starts with one of the two.
    m_rechargeVariant = 1 - m_rechargeVariant;
    if (isAnyPackOnSale(isRecharge))
        fill(m_rechargeNode, ActivityBox::create(m_rechargeVariant), {50, 60});
    else
        m_rechargeNode->setVisible(false);
}

void UIComponent::resetRandPack(RefObject* /*object*/)
{
    // Emptied first, so that neither a second icon nor an outdated one remains.
    m_randPackNode->removeAllChildren();
    if (GoldExchangeController::getInstance()->m_isOpen)
        fill(m_randPackNode, RandPackBox::create(), {43, 43});
    else
        m_randPackNode->setVisible(false);
}

/** The quest in phases takes the place of the flash sale. */
void UIComponent::resetPanicBuying(RefObject* /*object*/)
{
    m_panicBuyingNode->removeAllChildren();
    // onPanicBuyingBtnClick asks the same question and ignores the tap in this case, so the two
    // conditions have to stay in step.
    if (PhasedQuestController::getInstance()->getCurrentQuestInfo())
        fill(m_panicBuyingNode, PhasedQuestIcon::create(), {43, 43});
    else if (isAnyPackOnSale(isFlashSale))
        fill(m_panicBuyingNode, PanicBuying::create(), {43, 43});
    else
        m_panicBuyingNode->setVisible(false);
}

void UIComponent::resetRepayActivity(RefObject* /*object*/)
{
    constexpr int iconTag = 999;
    RepayController* repay = RepayController::getInstance();
    if (!repay->isBegin())
    {
        m_repayNode->removeAllChildren();
        m_repayNode->setVisible(false);
        return;
    }
    // Unlike the offers above, this icon is kept between calls and found again by its tag. A child
    // of another type under that tag would count as missing.
    auto* icon = dynamic_cast<RepayIcon*>(m_repayNode->getChildByTag(iconTag));
    if (!icon)
    {
        icon = RepayIcon::create();
        if (!icon)
            return;
        m_repayNode->addChild(icon, 0, iconTag);
    }
    // Runs for a kept icon as well as for a new one, so the particles follow the current level.
    icon->showPartical(repay->getChangeLV());
    m_repayNode->setVisible(true);
}

// Events

void UIComponent::setLotteryNodeVisible(bool show)
{
    constexpr int firstLevel = 2; // of the main city
    // The wish to show is just the first condition. A main city of level 1 hides the node without
    // the lottery being asked, and from level 2 on its open flag has to be 1.
    show = show && FunBuildController::getInstance()->getMainCityLv() >= firstLevel &&
           LotteryController::shared()->getOpenFlag() == 1;
    m_lotteryNode->setVisible(show);
    // Children mean that the icon and its glow are already there; loading again would stack them.
    if (!show || m_lotteryNode->getChildrenCount() > 0)
        return;
    const Size size = m_lotteryNode->getContentSize();
    const Point centre(size.width / 2, size.height / 2);
    if (Node* icon = CCBLoadFile("ActivitiesLuckDraw", m_lotteryNode, nullptr))
        icon->setPosition(centre);
    addParticles(m_lotteryNode, "QueueGlow_", 2, centre);
}

/** Only the test kingdom is asked. */
void UIComponent::setTestFBNodeVisible(bool show)
{
    show = show && player().serverId == 0;
    m_testFeedBackNode->setVisible(show);
    if (!show)
        return;
    // Comes before the questions below, so that what the controller holds concerns this player.
    TestFeedBackController::keepOnlyFor(player().uid);
    // With its data at hand the picture can be set at once. Otherwise the data is requested, and
    // the picture stays as it is until setTestFBFlame is called.
    if (TestFeedBackController::shared()->getHasInit())
        setTestFBFlame(nullptr);
    else
        TestFeedBackController::shared()->initFeedBack();
}

/** A frame that no sheet has leaves the icon as it is. */
static void changeFrame(Node* icon, const char* name)
{
    // The cast also turns a missing child into null, so callers may pass the result of
    // getChildByTag untested.
    auto* sprite = dynamic_cast<Sprite*>(icon);
    SpriteFrame* frame = CCLoadSprite::getSF(name);
    if (sprite && frame)
        sprite->setDisplayFrame(frame);
}

void UIComponent::setTestFBFlame(RefObject* /*object*/)
{
    changeFrame(m_testFeedBackNode->getChildByTag(0), TestFeedBackController::shared()->getHasAtLeastOne()
                                                          ? "testFBIcon_h.png"
                                                          : "testFBIcon_g.png");
}

void UIComponent::setCrossServiceNodeVisible(bool show)
{
    m_csNode->setVisible(show && GlobalData::shared()->crossKingdomFight);
    // Measured from the top edge: a window 1136 high puts the node at 706.
    if (show)
        m_csNode->setPositionY(Director::shared()->getWinSize().height - 430);
}

void UIComponent::changeMiniMapIcon()
{
    constexpr int lastKingdom = 5000; // fights take place on servers above
    const GlobalData* data = GlobalData::shared();
    // Both conditions are needed: during the fight, server 5001 counts as fighting and 5000 still
    // as home.
    const bool isFighting = data->crossKingdomFight && data->playerInfo.currentServerId > lastKingdom;
    changeFrame(m_miniIcon, isFighting ? "icon_cs_return.png" : "icon_resource_belt.png");
    // The second icon asks for one thing more, so during a fight it may keep its usual picture
    // while the first one changes.
    changeFrame(m_faveIcon, isFighting && ActivityController::getInstance()->checkShengDianOpen()
                                ? "icon_liansheng.png"
                                : "world_favorite_icon.png");
}

/** The king's gifts stand above what warns of fire and enemies. */
void UIComponent::resetKingsGiftNodePos()
{
    const GlobalData* data = GlobalData::shared();
    // Each visible warning lifts the gifts by one step. With a step of 80, fire and enemies
    // together put them 160 above the fire node, and without warnings they take its height.
    const int below = (m_fireNode->isVisible() ? 1 : 0) + (m_watchNode->isVisible() ? 1 : 0);
    const int step = byScreen(80, 160);
    m_kingsGiftNode->setPositionY(m_fireNode->getPositionY() + static_cast<float>(step * below));
    m_kingsGiftNode->setVisible(OfficeInfo::isKing(data->playerInfo.officer) && !data->crossKingdomFight);
}

void UIComponent::setActivityStatus()
{
    m_limitActNode->setVisible(false);
}

// Hides the bag's mark whatever the goods are; the object is not read.
void UIComponent::refreshGoodsStatus(RefObject* /*object*/)
{
    m_bagTipNode->setVisible(false);
}

// New data

void UIComponent::refreshInit(RefObject* /*object*/)
{
    if (isCoveredByChat())
        return;
    LOG_INFO("UIComponent::refreshInit");
    refreshRecords(nullptr);
    onQuestStateUpdate(nullptr);
}

void UIComponent::refreshRecords(RefObject* /*object*/)
{
    if (isCoveredByChat())
        return;
    showResBar();
    updateResStatus();
    setUserData();
    // Null makes the count happen now instead of after a delay.
    updateMailNum(nullptr);
    updateHelpData(nullptr);
    refreshVIPStatus(0.F);
    onChangePic(nullptr);
    onUpdateStamine(nullptr);
    onOpenShowBuildQueue2();
    checkDragonEgg();
}

void UIComponent::refreshUIComponent()
{
    LOG_INFO("UIComponent::refreshUIComponent");
    refreshInit(nullptr);
}

void UIComponent::pushFeedSuccess(RefObject* /*object*/)
{
    // The tip comes a tenth of a second later, after this call has returned.
    scheduleOnce(&UIComponent::delayShowTip, 0.1F);
}
