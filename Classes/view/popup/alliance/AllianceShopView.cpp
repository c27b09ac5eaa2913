/*
 * Shows the alliance shop's two pages in one list of three-good rows and keeps them in step with
 * the server's answers. getData asks for the goods; the answer, a purchase or renewed log-in data
 * leads to updateInfo, which filters the known items through isListed into m_shown and reloads the
 * table. m_page decides the filter, the points shown and what a tap in a cell does. Switching tabs
 * runs the same updateInfo without a new request.
 */
#include "view/popup/alliance/AllianceShopView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/LogInData.h"
#include "Net/command/AllianceShopCommands.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "view/popup/alliance/AllianceShopCell.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <cmath>

AllianceShopView* AllianceShopView::create(int /*page*/, int /*resource*/)
{
    return createWith<AllianceShopView>(&AllianceShopView::init);
}

bool AllianceShopView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    // The sheets have to be there before the layout that draws from them is loaded.
    loadSheets({4, 7, 8, 11});
    releaseSheetsWith(this, {4, 8, 11}, {CCLoadSpriteType::goods});
    loadLayout(this, "AllianceShopView");
    // The list takes up the height beyond the layout's own: on an HD screen 2732 high it grows by
    // 2732 - 2048 = 684.
    growDownward(m_infoList,
                 std::trunc(isHD() ? Director::shared()->getWinSize().height - 2048 : getBGHeight() - 1136));

    CCCommonUtils::setButtonTitle(m_storeBtn, localText("115814"));
    CCCommonUtils::setButtonTitle(m_bagBtn, localText("104900"));
    m_noMSG->setString(localText("115830"));
    // Hidden until the first updateInfo, so the shop does not claim to be empty while the answer
    // is still on its way.
    m_noMSG->setVisible(false);
    m_table = ListView::in(
        m_infoList, byScreen(Size(620, 290), Size(1500, 518)),
        [this] { return (m_shown.size() + AllianceShopCell::slotCount - 1) / AllianceShopCell::slotCount; },
        [this](int i) { return m_table->cell<AllianceShopCell>(i, m_page, m_shown); });
    m_table->setTouchPriority(1);
    // isListed compares with this level, so it has to be set before the first updateInfo.
    m_mainCityLv = FunBuildController::getInstance()->getMainCityLv();

    observeOnStage(this, AllianceShopShowCommand::received, &AllianceShopView::updateInfo);
    // Stocking changes the alliance's points but not the store page, whose filter ignores the
    // amount in stock; the bag page is filtered anew when it is selected. A purchase can use up
    // the last piece, so it needs the whole updateInfo.
    observeOnStage(this, AllianceShopLeaderBuyCommand::stocked, &AllianceShopView::refreshPoint);
    observeOnStage(this, AllianceShopUserBuyCommand::bought, &AllianceShopView::updateInfo);
    observeOnStage(this, LogInData::renewed, &AllianceShopView::updateInfo);
    // Asked for last, when the table and the observers are ready for the answer.
    getData();
    return true;
}

bool AllianceShopView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_titleTxt, m_storeBtn, m_bagBtn, m_pointLabel, m_pointNumLabel, m_alliancePointSpr,
                 m_allianceContributionSpr, m_noMSG, m_infoList);
}

ControlHandler AllianceShopView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickStoreBtn", &AllianceShopView::onClickStoreBtn)
        .does("onClickBagBtn", &AllianceShopView::onClickBagBtn)
        .does("onHelpBtnClick", &AllianceShopView::onHelpBtnClick);
}

void AllianceShopView::onEnter()
{
    PopupBaseView::onEnter();
    UIComponent::getInstance()->showPopupView(HudModes::ownTitle, true);
    m_titleTxt->setString(localText("115206"));
}

// Data

void AllianceShopView::getData()
{
    request(this, new AllianceShopShowCommand).waitOnScreen().send();
}

bool AllianceShopView::isListed(int itemId) const
{
    // An endless item shows in the stock even at a count of 0 and never among the goods to be
    // stocked. Those also need a price above zero and a level the main city has reached: an item
    // of level 10 stays hidden at city level 9.
    const ToolInfo& item = toolOf(itemId);
    const bool isEndless = item.onsale == 1; // the alliance would pay for nothing
    return m_page == bag ? isEndless || item.allianceStock > 0
                         : !isEndless && item.priceAll > 0 && item.lv <= m_mainCityLv;
}

void AllianceShopView::updateInfo(RefObject* /*object*/)
{
    // The points and tabs are updated along with the list, so they match m_page even when the list
    // turns out empty.
    refreshPoint(nullptr);
    m_shown.clear();
    for (const int itemId : ToolController::getInstance()->m_allianceTools)
        if (isListed(itemId))
            m_shown.push_back(itemId);
    m_noMSG->setVisible(m_shown.empty());
    // A list that did not fill its place has no offset to keep.
    if (std::exchange(m_isFromTop, false) || m_table->getContentOffset().y > 0)
        m_table->reloadData();
    else
        m_table->reloadAtSameOffset();
}

void AllianceShopView::refreshPoint(RefObject* /*object*/)
{
    const bool isStore = m_page == store;
    const AllianceInfo& alliance = AllianceInfo::own();
    // The tab of the open page is disabled, which leaves the other one as the one to tap.
    m_storeBtn->setEnabled(!isStore);
    m_bagBtn->setEnabled(isStore);
    m_pointLabel->setString(localText(isStore ? "115815" : "115810"));
    m_pointNumLabel->setString(CC_CMDITOA(isStore ? alliance.alliancepoint : alliance.accPoint));
    m_alliancePointSpr->setVisible(isStore);
    m_allianceContributionSpr->setVisible(!isStore);
    // Puts the icon left of the text, so it needs the width of the string set above: a label at
    // 600 that is 120 wide puts the icon at 600 - 120 - 50 = 430.
    const float beside = m_pointLabel->getPositionX() - m_pointLabel->getShownSize().width - 50;
    (isStore ? m_alliancePointSpr : m_allianceContributionSpr)->setPositionX(beside);
}

Rect AllianceShopView::getStoreBtnRec() const
{
    // Despite the method's name this is the bag button, the tab of the page where stocked goods
    // appear. The rectangle's origin is the button's middle, not a corner.
    const Size size = m_bagBtn->getContentSize();
    return {m_bagBtn->convertToWorldSpace({size.width / 2, size.height / 2}), size};
}

// Handlers

void AllianceShopView::selectPage(int page)
{
    // The exchange stores the new page and returns the old one, so selecting the open page again
    // neither rebuilds the list nor loses its scroll position.
    if (std::exchange(m_page, page) == page)
        return;
    m_isFromTop = true;
    updateInfo(nullptr);
}

void AllianceShopView::onClickStoreBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    selectPage(store);
}

void AllianceShopView::onClickBagBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    selectPage(bag);
}

void AllianceShopView::onHelpBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    CCCommonUtils::showHelpShiftSingleFAQ("45207");
}
