/*
 * Offers four lengths of stay at a monster camp and opens the march panel with the chosen one. The
 * camp is known only by its tile index and is looked up again every second by updateViewTime,
 * which renews the countdown, disables the stays that no longer fit, and takes the popup away when
 * the camp has ended or a march of the player's own is booked there. A monster update for the same
 * tile goes through requestDetail, which rewrites the button titles as well.
 */
#include "scene/world/MonsterDetailView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/ScalarIn.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "model/GlobalData.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/monsters/MonsterAttackDetailView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

namespace
{
/** Of the stay behind a button, from 0. */
int minutesOf(size_t button)
{
    const std::vector<int>& stays = GlobalData::shared()->worldConfig.monsterTimes;
    // A button without an entry in the config counts as 0 minutes: with three entries, button 3
    // gets 0. Such a stay is never too long, so setButtonState leaves its button alone.
    return button < stays.size() ? stays[button] : 0;
}
} // namespace

MonsterDetailView* MonsterDetailView::create(unsigned tileIndex)
{
    return createWith<MonsterDetailView>(&MonsterDetailView::init, tileIndex);
}

bool MonsterDetailView::init(unsigned tileIndex)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {8, 502});
    setTitleName(localText("108610"));
    loadLayout(this, "TIPS_yerenyingdi");
    // Has to be set before requestDetail, which looks the camp up by it.
    m_index = tileIndex;
    m_titleText->setString(localText("108655"));
    m_hintText->setString(localText("108656"));
    requestDetail();
    schedule(&MonsterDetailView::updateViewTime, 1);
    observeOnStage(this, WorldController::monsterUpdate, &MonsterDetailView::updateView);
    closeBeside(this, m_bg);
    return true;
}

Node* MonsterDetailView::getGuideNode(const std::string& /*name*/)
{
    Button* first = m_buttons[0];
    return first && first->isEnabled() ? first : nullptr;
}

// Bindings

bool MonsterDetailView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_titleText, m_hintText, m_bg, m_progressLabel)
        .asFamily("m_button", m_buttons);
}

ControlHandler MonsterDetailView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickButton1", &MonsterDetailView::onClickButton1)
        .does("onClickButton2", &MonsterDetailView::onClickButton2)
        .does("onClickButton3", &MonsterDetailView::onClickButton3)
        .does("onClickButton4", &MonsterDetailView::onClickButton4);
}

// Data

void MonsterDetailView::updateView(RefObject* tileIndex)
{
    // Updates of other tiles are ignored.
    if (numberIn(tileIndex, -1) == static_cast<int>(m_index))
        requestDetail();
}

void MonsterDetailView::requestDetail()
{
    // Sends nothing itself: the titles come from the config and the time from the tile already
    // held by the world controller.
    addButton();
    updateViewTime(0);
}

void MonsterDetailView::addButton()
{
    constexpr const char* titles[choiceCount] = {"108669", "108670", "108671", "108672"};
    for (int i = 0; i < choiceCount; ++i)
    {
        // An entry of 120 minutes reads as 2. The division drops part hours, so 90 would read as
        // 1.
        const int figure = i == 0 ? minutesOf(i) : minutesOf(i) / 60; // the longer stays are in hours
        CCCommonUtils::setButtonTitle(m_buttons[i], localText(titles[i], {std::to_string(figure)}));
    }
}

void MonsterDetailView::setButtonState(double secondsLeft)
{
    // With 1800 seconds left a stay of 30 minutes still fits, as 1800 is not less than 1800, while
    // one of 60 minutes is disabled. Buttons are only switched off here, as the time left runs
    // down.
    for (int i = 0; i < choiceCount; ++i)
        if (secondsLeft < minutesOf(i) * 60.0)
            m_buttons[i]->setEnabled(false);
}

void MonsterDetailView::updateViewTime(float /*seconds*/)
{
    WorldController* world = WorldController::getInstance();
    PopupViewController* popups = PopupViewController::getInstance();
    const WorldCityInfo* camp = world->findTile(m_index);
    // The world's times are in milliseconds. A missing camp gives -1, so that it takes the same
    // way out as one whose time has run out.
    const double secondsLeft = camp ? (camp->timedEndTime - world->getTime()) / 1000 : -1;
    if (secondsLeft < 0)
    {
        // Worked out first, because removing all popups takes this one away too, and m_index
        // belongs to it.
        const Point place = WorldController::getPointByIndex(m_index);
        popups->removeAllPopupView();
        if (WorldMapView* map = WorldMapView::instance())
            map->m_map->updateDynamicMap(place);
        // Nothing below may run now: camp can be null and the popup has been removed.
        return;
    }
    m_progressLabel->setString(
        localText("108657", {CCCommonUtils::timeLeftToCountDown(static_cast<int>(secondsLeft))}));
    setButtonState(secondsLeft);

    // Own marches are filed under the camp's main tile, which need not be the tile that was
    // tapped.
    const int mainIndex = camp->getMainIndex();
    if (world->selfMarchByTile.contains(mainIndex))
    {
        // From here on only local values are used, as the popup is closed.
        closeSelf();
        popups->addPopupInView(MonsterAttackDetailView::create(mainIndex), false);
    }
}

// Handlers

void MonsterDetailView::onClickButton1(RefObject* /*sender*/, unsigned /*event*/)
{
    openMarchPanel(1);
    // Only the first button reports to the guide, and it is also the one that getGuideNode offers.
    tellGuide("TX_15");
}

/** The march tells the server the length of its stay in its owner flag, from 2 on. */
void MonsterDetailView::openMarchPanel(int choice)
{
    // Button 1 sends 2 and button 4 sends 5.
    WorldController::getInstance()->openMarchDeploy(m_index, choice + 1);
    closeSelf();
}
