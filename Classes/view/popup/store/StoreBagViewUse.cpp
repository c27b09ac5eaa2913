// What the use button of the bag does with each kind of item.

#include "Ext/CCCommonUtils.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "controller/ActivityController.h"
#include "controller/ChatController.h"
#include "controller/FunBuildController.h"
#include "controller/GameController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "model/EffectId.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "model/ToolInfo.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/alliance/AllianceMoveCityConfirmView.h"
#include "view/popup/chat/ChatView.h"
#include "view/popup/dialogs/WaitInterface.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/items/ComposeView.h"
#include "view/popup/items/StaminaItems.h"
#include "view/popup/items/UseBackpackItemView.h"
#include "view/popup/mail/MailWritePopUpView.h"
#include "view/popup/store/StoreBagViewCell.h"
#include "view/popup/store/ToolNumSelectView.h"
#include "view/popup/world/TreasureMapView.h"

#include <algorithm>

namespace
{
/** The types of buildings, from `ItemId::woodBoost` on. */
constexpr int boostedBuildings[] = {FunBuildController::lumberMill, FunBuildController::farm,
                                    FunBuildController::ironMine, FunBuildController::quarry};

PopupViewController* popups()
{
    return PopupViewController::getInstance();
}

bool isInAlliance()
{
    return player().isInAlliance();
}

// Zero counts as abroad too; at home the id has to be negative.
bool isFightingAbroad()
{
    return player().crossFightSrcServerId >= 0;
}

/** True when the player is told that it only works in the home kingdom. */
bool refusesAbroad()
{
    if (isFightingAbroad())
        YesNoDialog::showYesDialog(localText("138064"));
    return isFightingAbroad();
}

// Works out the wall's present defence from the last known value and the time that the city has
// burnt since, then compares it with the most it can have. Times are in milliseconds: at a rate of
// 60 an hour, a fire of 1800000 costs 30 points, so a wall of 1000 out of 1000 stands at 970 and
// is not whole.
bool isWallWhole()
{
    constexpr double hour = 3600000;
    const GlobalData* global = GlobalData::shared();
    const FunBuildInfo* wall =
        FunBuildController::getInstance()->getFunbuildById_2(FunBuildController::wallKey);
    // Without a wall building its share is 0 and the bonus from effects alone makes up the limit.
    const int most = (wall ? wall->para2 : 0) +
                     static_cast<int>(CCCommonUtils::getEffectValueByNum(EffectId::wallDefence));
    const double now = WorldController::getInstance()->getTime();
    // A fire that has ended costs nothing here. The lower bound of 0 keeps a base time ahead of
    // the clock from adding defence.
    const double burning = global->cityFireEndTime > now ? std::max(now - global->cityFireBaseTime, 0.0) : 0;
    // At home the rate comes from a table, entry 2 for grid type 0 and entry 0 for other types, so
    // that table needs at least three entries.
    const int rate = isFightingAbroad()
                         ? global->cityFireConfig
                         : global->worldConfig.cityFireValues[global->cityGridType == 0 ? 2 : 0];
    // The loss counts in whole points: 0.9 lost is still nothing, and the wall passes as whole.
    return global->cityDefenceValue - std::trunc(rate * burning / hour) >= most;
}

// Does nothing at all while notices are closed. Otherwise the topmost popup goes first, then the
// game's own chat or the native one opens; a native chat that is already showing is left alone.
void writeNotice()
{
    if (!ChatController::getInstance()->getIsNoticeOpen())
        return;
    popups()->removeLastPopupView();
    const int nativeChat = GlobalData::shared()->android_native_chat;
    LOG_INFO("GlobalData::shared()->android_native_chat = %d", nativeChat);
    if (nativeChat != 1)
    {
        popups()->addPopupInView(ChatView::create(0, "", 1), false);
    }
    else if (!ChatServiceGlintbox::isChatShowing)
    {
        LOG_INFO("onChatBtnClick 1 showChatActivityFrom2dx");
        ChatServiceGlintbox::m_channelType = 0;
        ChatServiceGlintbox::m_isNoticItemUsed = true;
        ChatServiceGlintbox::showChatActivityFrom2dx();
    }
}

// Of the gifts only the one to members needs an alliance; the others go straight to the letter,
// with the item attached by its id.
void writeGift(int itemId)
{
    if (itemId == ItemId::giftToMembers && !isInAlliance())
        YesNoDialog::showYesDialog(localText("101016"));
    else
        popups()->addPopupInViewWithAnim(MailWritePopUpView::createWithGift("", 0, itemId));
}

// The scene is checked before the popups are closed, so a player outside the city keeps the bag
// open and gets just the hint.
void moveBuilding()
{
    if (!SceneController::getInstance()->getImperialScene())
        return hint("108895");
    popups()->removeAllPopupView();
    FunBuildController::getInstance()->OpenMoveBuild();
}

// With a single item left there is nothing to choose, so even an item with useall takes the way
// without the number view.
bool asksHowMany(ToolInfo& item)
{
    return item.useall == 1 && item.getCNT() > 1;
}
} // namespace

// Sorts items by what must happen before their use: a refusal, a view of their own, a choice of
// number, a question, or nothing. The order of the branches decides, since an item can fit several
// of them.
void StoreBagCell::onClickUseBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    constexpr int unaskedType = 14;
    ToolInfo& item = tool();
    // The press has to have begun inside the list, which ccTouchBegan noted; a button scrolled
    // beyond the list's edge must not react.
    if (!m_isTouchInList || ToolController::getInstance()->isNewVersionGoods(item.getVersion()))
        return;
    if (item.type == ToolInfo::status && item.type2 == ToolInfo::peaceStatus &&
        QueueController::getInstance()->checkMarchStatus())
        return hint("101439");

    const CCSafeObject<StoreBagCell> alive = this; // some items close the store
    // Takes effect only after the special items and the choice of number: a part with useall of
    // which five are owned still opens the number view. The tutorial's item follows its own rule
    // in place of the one on types, and goes unasked during the tutorial.
    const bool isUnasked =
        m_itemId == 200590 || m_itemId == ItemId::portReward || m_itemId == ItemId::allianceMove ||
        !item.getActId().empty() ||
        (m_itemId == ItemId::tutorialItem ? GuideController::share()->isInTutorial()
                                          : item.type == partType || item.type == unaskedType);
    if (m_itemId == ItemId::wallRepair)
    {
        if (isWallWhole())
            YesNoDialog::showYesDialog(localText("104964"));
        else
            ask();
    }
    else if (m_itemId == ItemId::horn)
        writeNotice();
    else if (m_itemId == ItemId::gift || m_itemId == ItemId::severalGifts ||
             m_itemId == ItemId::giftToMembers)
        writeGift(m_itemId);
    else if (m_itemId >= ItemId::firstTreasureMap && m_itemId <= ItemId::lastTreasureMap)
    {
        if (!refusesAbroad())
            openPopup(TreasureMapView::create(item.color, m_itemId));
    }
    else if (asksHowMany(item))
        openPopup(ToolNumSelectView::create(m_itemId, ToolNumSelectView::use));
    else if (isUnasked)
        sureToUseTool();
    else
        ask();
}

void StoreBagCell::ask()
{
    // The answer comes later and finds the item through m_itemId, which setData leaves alone when
    // the row closes.
    YesNoDialog::show(localText(wastesStamina(m_itemId) ? "7100361" : "104955", {tool().getName()}),
                      VoidCallback::create(this, &StoreBagCell::sureToUseTool));
}

// The number owned is tested again because it can have grown while the question was open. With 1
// at the time of asking and 3 at the answer, an item with useall is not used, and the next press
// offers the choice of number.
void StoreBagCell::sureToUseTool()
{
    if (!m_isTouchInList || asksHowMany(tool()))
        return;
    // Using the item may close the popups and this row with them, yet m_itemId is still read
    // afterwards.
    const CCSafeObject<StoreBagCell> alive = this;
    onUseTool();
    tellGuide("GD_use");
    if (m_itemId == ItemId::firework || m_itemId == ItemId::colourfulFirework) // they show in the city
        popups()->removeAllPopupView();
}

// Gives the item to the view or controller in charge of its kind; what fits no special case ends
// in usePlainly. handOver stands before the later cases, and when it returns true nothing more
// happens here.
void StoreBagCell::onUseTool()
{
    ToolInfo& item = tool();
    // Parts and map items that are no longer owned skip their branches and go on to the later
    // ones.
    const bool isOwned = item.getCNT() > 0;
    const bool goesOnTheMap = item.type == 11 || item.type == 12;
    // A token with an event id opens that event's view while the event runs and does nothing
    // otherwise. Without an event id, or with another type, the item is used plainly.
    const std::string event = item.getActId();
    if (item.type == partType && isOwned)
        openPopup(ComposeView::create(m_itemId));
    else if (goesOnTheMap && isOwned)
    {
        if (!refusesAbroad())
            WorldMapView::gotoAddWorldItems(m_itemId);
    }
    else if (UseBackpackItemView::handOver(m_itemId, false))
        return;
    else if (m_itemId == ItemId::gatheringBoost && CCCommonUtils::hasSpeedEffect(ToolInfo::gatheringStatus))
        YesNoDialog::show(localText("101432"), VoidCallback::create(this, &StoreBagCell::usePlainly));
    else if (m_itemId == ItemId::allianceMove)
    {
        // A member of an alliance who has none of the items left gets no message and no view.
        if (!isInAlliance())
            CCCommonUtils::flyText(localText("115428"));
        else if (isOwned)
            openPopup(AllianceMoveCityConfirmView::create());
    }
    else if (m_itemId == ItemId::buildingMove)
        moveBuilding();
    else if (m_itemId >= ItemId::woodBoost && m_itemId <= ItemId::stoneBoost)
        offerBoost(boostedBuildings[m_itemId - ItemId::woodBoost]);
    else if (event.empty() || item.type != tokenType)
        usePlainly();
    else if (ActivityController::getInstance()->isHasAct(event))
        ActivityController::getInstance()->createRwdViewByActId(event);
}

// The cover appears only when useTool reports success, so a refused use leaves the button free.
void StoreBagCell::usePlainly()
{
    if (ToolController::getInstance()->useTool(m_itemId, 1, true, false, false))
        showWait();
}

// A day of greater output

void StoreBagCell::offerBoost(int buildType)
{
    // The type was picked by the item's distance from woodBoost, so a distance of 2 means the iron
    // mine. The key found for it is kept in a member because onBoostBuild runs only after the
    // answer.
    m_boostBuildKey = FunBuildController::getInstance()->getCanBoostBuild(buildType);
    const FunBuildInfo* building = FunBuildController::getInstance()->getFunbuildById_2(m_boostBuildKey);
    if (building)
        YesNoDialog::show(localText("104920", {std::to_string(building->level), localText(building->name)}),
                          VoidCallback::create(this, &StoreBagCell::onBoostBuild))
            ->about(
                [key = m_boostBuildKey] // an earlier boost whose answer was lost may show only now
                {
                    // Works with its own copy of the key, since a later offer overwrites the
                    // member. The question holds only while the building exists and its boost is
                    // over.
                    const FunBuildInfo* field = FunBuildController::getInstance()->getFunbuildById_2(key);
                    return field && field->effectTime <= worldTime();
                });
    else
        hint("104925", {CCCommonUtils::getNameById(std::to_string(buildType))});
}

// The building is looked up anew, as it may be gone by the time the player answers.
void StoreBagCell::onBoostBuild()
{
    FunBuildInfo* building = FunBuildController::getInstance()->getFunbuildById_2(m_boostBuildKey);
    if (!building)
        return;
    ToolInfo& item = tool();
    // First: the list may be laid out anew during the use, which takes the sign away.
    showWait();
    // The cover is already up, so a refused use has to take it away again. The boost below starts
    // only once the use was accepted.
    if (!ToolController::getInstance()->useTool(item.itemId, 1, false, false, false))
        return removeWait();
    FunBuildController::getInstance()->startBoost(*building, item.uuid);
    CCCommonUtils::flyHintWithDefault(CCCommonUtils::getIcon(std::to_string(item.itemId)), "",
                                      localText("104909", {item.getName()}));
}

// The button is covered until the row is laid out again.

/** Several of the selected item are being used. */
void StoreBagCell::waitForPicked(RefObject* /*object*/)
{
    // Other rows in view can hear the same notice; the one with the selected item is the one whose
    // button gets covered.
    if (m_selectedSlot != noSlot)
        showWait();
}

void StoreBagCell::showWait()
{
    // An earlier cover goes first, because m_wait can hold just one and the older one could no
    // longer be removed.
    removeWait();
    m_wait = GameController::getInstance()->showWaitInterface(m_useBtn, 64);
}

void StoreBagCell::removeWait()
{
    // Clearing the reference makes a second call harmless, which setData relies on when it calls
    // this without knowing of a cover.
    if (m_wait)
        m_wait->remove();
    m_wait = nullptr;
}
