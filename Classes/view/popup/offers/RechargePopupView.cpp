/*
 * Lets the player choose a payment channel for one pack. init notes what a payment needs from the
 * pack and builds a list with a row for each entry of ways; a tap passes the row's index to pay,
 * which hands the matching channel to PayController. The rows only draw themselves and know
 * nothing of the pack, so the order of ways is what ties a row to its channel.
 */
#include "view/popup/offers/RechargePopupView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJBMFont.h"
#include "controller/PayController.h"
#include "engine/base/Clock.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GoldExchangeItem.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Sheets.h"

#include <iterator>
#include <utility>

namespace
{
constexpr int channelSheet = 400; // it stays

constexpr struct
{
    const char* channel; // names its picture, too
    const char* name;
} ways[] = {{"paypal", "PayPal"}, {"skrill", "Skrill"}, {"paymaster", "Paymaster"}};
} // namespace

RechargePopupView* RechargePopupView::create(GoldExchangeItem* pack, const std::string& uid)
{
    return createWith<RechargePopupView>(&RechargePopupView::init, pack, uid);
}

bool RechargePopupView::init(const GoldExchangeItem* pack, const std::string& uid)
{
    if (!pack)
        return false;
    PopupBaseView::init();
    // Payment uses these members later and doesn't go back to the pack.
    m_packId = pack->id;
    m_dollar = pack->dollar;
    m_gold = pack->gold_doller;
    m_uid = uid;
    loadSheets({6, channelSheet});
    // Sheet 6 is released with the window; the sheet of the channels is left out on purpose of
    // this list.
    releaseSheetsWith(this, {6});
    loadLayout(this, "RechargeViewCCB");

    // The other parts grow by the height that the background has gained. This has to happen before
    // the list is made in m_listContainer.
    const float gained = stretchBG(m_buildBG);
    for (Node* part : partsOf(m_bg, m_bg1, m_listContainer))
        part->growBy(0, gained);
    // The same index picks the row's texts here and the channel in pay: row 1 shows Skrill and
    // pays through "skrill". The cell function reads m_table, which is set only when ListView::in
    // has returned, so rows can be made from reloadData on but not before.
    m_table = ListView::in(
        m_listContainer, {604, 159}, [] { return std::size(ways); },
        [this](int i) { return m_table->cell<Recharge>(ways[i].channel, ways[i].name); });
    m_table->setTouchPriority(1);
    m_table->onTap([this](int i) { pay(i); });
    m_table->reloadData();
    return true;
}

void RechargePopupView::pay(int way)
{
    constexpr double doubleTap = 1;
    const double now = Clock::running();
    // Every tap leaves its time, even one that is refused, so the pause counts from the latest
    // tap. Of taps at 10.0, 10.6 and 11.2 seconds only the first pays, as each gap is 0.6. A last
    // time of 0 or less means that there was no tap before.
    const double last = std::exchange(m_lastTap, now);
    if (last <= 0 || now - last >= doubleTap)
        PayController::getInstance()->pay337(m_packId, m_dollar, m_gold, m_uid, ways[way].channel);
}

bool RechargePopupView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_buildBG, m_bg, m_bg1, m_listContainer);
}

// A row

Recharge* Recharge::create(const std::string& channel, const std::string& name)
{
    auto* row = createWith<Recharge>(&Recharge::init);
    row->setContentSize({640, 159});
    row->setData(channel, name);
    return row;
}

void Recharge::setData(const std::string& channel, const std::string& name)
{
    // Lets a row be filled again with another channel without piling new parts on the old ones.
    removeAllChildren();
    // The channel is also the file name, as in "paypal.png", so a new entry in ways needs a
    // picture of that name.
    Sprite* picture = CCLoadSprite::createSprite(channel + ".png");
    picture->setScale(1.2f);
    picture->setPosition(110, 80);
    addChild(picture);

    CCLabelQJBMFont* title = CCLabelQJBMFont::create(name, "pve_fnt_title.fnt");
    title->setAnchorPoint({0, 0.5f});
    title->setPosition(230, 80);
    addChild(title);

    NineSprite* line = CCLoadSprite::createScale9Sprite("mail_separate3.png");
    line->setPreferredSize({640, 4});
    // 320 is the middle of the 640 wide row, so the line spans it from edge to edge near the
    // bottom; the other parts sit at 80, about half of the height of 159.
    line->setPosition(320, 3);
    addChild(line);

    Sprite* arrow = CCLoadSprite::createSprite("UI_world_Arrow.png");
    arrow->setPosition(580, 80);
    addChild(arrow);
}
