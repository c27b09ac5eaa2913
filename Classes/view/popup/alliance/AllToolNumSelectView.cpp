/*
 * Lets the player choose how many of an item to buy with the points in accPoint. init() creates a
 * picker limited by maximum(), whose changes call showPrice(). onUseClick() asks first if more
 * than one is wanted, then sureBuy() sends the order and closes the popup. The count lives only in
 * the picker, and the item is looked up by m_itemId, which is why init() stores that before all
 * else.
 */
#include "view/popup/alliance/AllToolNumSelectView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CountPicker.h"
#include "Net/command/AllianceShopCommands.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/ToolInfo.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>

AllToolNumSelectView* AllToolNumSelectView::create(int itemId)
{
    return createWith<AllToolNumSelectView>(&AllToolNumSelectView::init, itemId);
}

AllToolNumSelectView::~AllToolNumSelectView() = default;

bool AllToolNumSelectView::init(int itemId)
{
    PopupBaseView::init();
    m_itemId = itemId;
    setIsHDPanel(true);
    useSheets(this, {11});
    loadLayout(this, "AllToolNumSelect", Director::shared()->getWinSize());

    m_titleLabel->setString(toolOf(itemId).getName());
    addDescription(localText(toolOf(itemId).des));
    m_tipLabel->setString(localText("104919"));
    m_btnLabel->setString(localText("102148"));
    // The icon is kept 20 smaller than its frame both ways: a frame of 120 by 120 leaves it 100 by
    // 100.
    const Size frame = m_iconBg->getContentSize();
    CCCommonUtils::createGoodsIcon(itemId, m_iconNode, {frame.width - 20, frame.height - 20});
    Sprite* currency = CCLoadSprite::createSprite("Contribution_icon.png");
    currency->setScale(0.7f);
    m_sprNode->addChild(currency);

    m_picker = CountPicker::create(m_barNode, m_editNode, maximum(), CountPicker::Digits::asTyped,
                                   [this] { showPrice(); });
    // Shows the first price now that m_picker is set.
    showPrice();
    closeBeside(this, m_touchNode);
    return true;
}

bool AllToolNumSelectView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_titleLabel, m_subNode, m_tipLabel, m_useBtn, m_btnLabel, m_numLabel, m_sprNode, m_editNode,
                 m_barNode, m_subBtn, m_addBtn, m_iconBg, m_iconNode, m_touchNode);
}

ControlHandler AllToolNumSelectView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onUseClick", &AllToolNumSelectView::onUseClick)
        .does("onAddClick", &AllToolNumSelectView::onAddClick)
        .does("onSubClick", &AllToolNumSelectView::onSubClick);
}

/** A long one can be scrolled. */
void AllToolNumSelectView::addDescription(const std::string& text)
{
    const Size room = m_subNode->getContentSize();
    // The width is fixed and the height left open, so the text wraps and its shown height tells
    // whether it fits.
    CCLabelQJ* label = CCLabelQJ::create(text, byScreen(24.f, 42.f), {room.width, 0},
                                         HorizontalAlignment::left, VerticalAlignment::top);
    label->setColor({169, 132, 71});
    // Anchored by its upper left corner, so the positions below give the upper edge of the text:
    // the height of the room if it fits, else that of the whole scrolled content.
    label->setAnchorPoint({0, 1});
    const float height = std::trunc(label->getShownSize().height);
    if (height <= room.height)
    {
        label->setPosition(0, room.height);
        m_subNode->addChild(label);
        return;
    }
    ScrollView* scroll = ScrollView::create(room);
    scroll->setDirection(ScrollDirection::vertical);
    label->setPosition(0, height);
    scroll->addChild(label);
    // Without this the view might not begin at the first line.
    showFromTop(scroll, height);
    m_subNode->addChild(scroll);
}

int AllToolNumSelectView::maximum() const
{
    const ToolInfo& item = toolOf(m_itemId);
    // Keeps the division below from a price of 0; nothing can be bought without a price.
    if (item.priceAll <= 0)
        return 0;
    // With 1000 points and a price of 300 this is floor(3.33) = 3. If the item's onsale is not 1,
    // the stock counts too: with 2 in stock, 2 remain.
    const float affordable = std::floor(static_cast<float>(AllianceInfo::own().accPoint) / item.priceAll);
    const float available =
        item.onsale == 1 ? affordable : std::min(affordable, static_cast<float>(item.allianceStock));
    // Points or stock below 0 would give a negative limit, so it ends at 0.
    return std::max(static_cast<int>(available), 0);
}

void AllToolNumSelectView::showPrice()
{
    // The picker's callback may come before create() has returned and m_picker is set; the price
    // of one piece is shown then.
    const int count = m_picker ? m_picker->getCount() : 1;
    // The product is cut to a whole number, not rounded.
    m_numLabel->setString(
        CC_CMDITOA(static_cast<int>(static_cast<float>(count) * toolOf(m_itemId).priceAll)));
}

// Handlers

void AllToolNumSelectView::onAddClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Changes only the picker; the price follows through the callback given to it in init().
    m_picker->add(1);
}

void AllToolNumSelectView::onSubClick(RefObject* /*sender*/, unsigned /*event*/)
{
    m_picker->add(-1);
}

void AllToolNumSelectView::onUseClick(RefObject* /*sender*/, unsigned /*event*/)
{
    const int count = m_picker->getCount();
    // A single piece is bought without a question.
    if (count == 1)
        return sureBuy();
    // For three pieces the dialog names the item followed by × 3.
    const std::string what = toolOf(m_itemId).getName() + " × " + std::to_string(count);
    // The dialog passes no count on; sureBuy() reads it from the picker again.
    YesNoDialog::show(localText("104954", {what}),
                      VoidCallback::create(this, &AllToolNumSelectView::sureBuy));
}

void AllToolNumSelectView::sureBuy()
{
    const std::string id = std::to_string(m_itemId);
    // Reads the count while the popup is still open. The event and closeSelf() follow at once and
    // don't wait for the answer.
    request(this, new AllianceShopUserBuyCommand(id, m_picker->getCount())).waitOnScreen().send();
    FBUtilies::appEventAllianceHonorExchange(CCCommonUtils::getNameById(id), m_itemId,
                                             FunBuildController::getInstance()->getMainCityLv(),
                                             player().level, AllianceInfo::own().rank);
    closeSelf();
}
