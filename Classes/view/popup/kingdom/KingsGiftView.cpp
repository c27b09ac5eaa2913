/*
 * Lists the gifts that the king can give, with their rewards and how many are left, and lets him
 * pick a receiver. Each entrance asks the server; the reply rebuilds m_gifts and reloads the
 * table, which then asks for the height and the cell of each gift. A cell gets its height from
 * heightFor, both for the table and for placing its own parts, so the two agree only while all use
 * the same constants. The tap on a gift's button is handled by the cell's touch methods, not by a
 * control handler.
 */
#include "view/popup/kingdom/KingsGiftView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/ParticleFireAni.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/KingdomCommands.h"
#include "controller/LocalController.h"
#include "engine/base/ValueArray.h"
#include "engine/control/Button.h"
#include "engine/control/HitTest.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/OfficeInfo.h"
#include "model/PlayerInfo.h"
#include "view/popup/alliance/AllianceInviteView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/kingdom/GiftGiveHistoryView.h"
#include "view/popup/kingdom/KingdomOffices.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"
#include "view/shapes/ShownReward.h"

#include <cmath>

namespace
{
// Measures in the telephone's layout: a card is 75 below the icons, 130 for each row of them and
// 145 above.
constexpr int iconsInRow = 4;
constexpr int heightOfIcons = 130;
constexpr int belowIcons = 75;
constexpr int aboveIcons = 145;
} // namespace

KingsGiftInfo* KingsGiftInfo::create()
{
    return createWith<KingsGiftInfo>(&KingsGiftInfo::init);
}

// A gift

KingsGiftCell* KingsGiftCell::create(KingsGiftInfo* gift)
{
    return createWith<KingsGiftCell>(&KingsGiftCell::init, gift);
}

bool KingsGiftCell::init(KingsGiftInfo* gift)
{
    releaseSheetsWith(this, {11, 105});
    // Binds the members, so it must come before anything that uses m_giftBtn or the nodes filled
    // by setData.
    CCBLoadFile("KingsGiftCell", this, this);
    CCCommonUtils::setButtonTitle(m_giftBtn, localText("110116"));
    // Set once for the cell, as it depends on the player and not on the gift.
    m_giftBtn->setVisible(OfficeInfo::isKing(player().officer));
    setData(gift);
    // The touch isn't swallowed, so a drag that starts on the button can still scroll the list.
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

int KingsGiftCell::heightFor(const KingsGiftInfo& gift)
{
    const int count = gift.reward ? gift.reward->count() : 0;
    // Rounds up to whole rows: five rewards give (5 + 3) / 4 = 2 rows, so 260 + 75 + 145 = 480.
    // Without rewards 220 remain.
    return (count + iconsInRow - 1) / iconsInRow * heightOfIcons + belowIcons + aboveIcons;
}

void KingsGiftCell::setData(KingsGiftInfo* gift)
{
    m_gift = gift;
    refreshView();
}

bool KingsGiftCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_nameText, m_numText, m_iconContainer, m_giftBtn, m_titleNode, m_cellBGNode, m_sprItemBG);
}

void KingsGiftCell::refreshView()
{
    loadSheets({11, 105});
    m_giftBtn->setEnabled(m_gift->isLeft());
    m_nameText->setString(localText(m_gift->pDialogId));
    // Shows what is left of the whole: 3 used of 10 gives 7/10.
    m_numText->setString(localText("110127") + std::to_string(m_gift->total - m_gift->usedCount) + "/" +
                         std::to_string(m_gift->total));
    // The cell may have shown another gift before.
    m_iconContainer->removeAllChildren();
    // Columns are 120 apart, and y falls because the container sits at the upper edge of the
    // icons' area. Icon 5 is in column 1 of row 1, at 190, -190. A gift without rewards ends the
    // loop before it starts.
    for (int i = 0; m_gift->reward && i < m_gift->reward->count(); ++i)
        addIcon(m_gift->reward->get(i), Point(static_cast<float>(70 + i % iconsInRow * 120),
                                              static_cast<float>(-60 - i / iconsInRow * heightOfIcons)));
    const int height = heightFor(*m_gift);
    addBG(height);
    // With two rows, 480 - 145 = 335.
    m_titleNode->setPositionY(static_cast<float>(height - aboveIcons));
}

void KingsGiftCell::addIcon(RefObject* reward, const Point& place)
{
    constexpr float scale = 0.66f;
    const ShownReward shown = ShownReward::read(reward);
    Sprite* frame = CCLoadSprite::createSprite("Items_icon_kuang.png");
    frame->setScale(scale);
    frame->setPosition(place);
    m_iconContainer->addChild(frame);
    // The size before scaling, so the places worked out from it below multiply by the scale
    // themselves.
    const Size size = frame->getContentSize();

    Sprite* icon = CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(shown.picture()), 100, false);
    icon->setPosition(place);
    m_iconContainer->addChild(icon);

    Sprite* strip = CCLoadSprite::createSprite("skill_name_bg.png");
    // Negative factors turn the strip over in both directions as well as shrinking it.
    strip->setScale(-0.57f, -0.7f);
    strip->setPosition(place.x, place.y - size.height * scale / 2 + 15);
    m_iconContainer->addChild(strip);

    CCLabelQJTTF* amount = CCLabelQJTTF::create(CC_ITOA(shown.amount), 20);
    // Anchored at its right end, so that a longer number grows to the left and stays inside the
    // frame.
    amount->setAnchorPoint({1, 0.5f});
    amount->setColor({249, 218, 180});
    amount->setPosition(place.x + size.width / 2 * scale - 6, strip->getPositionY());
    m_iconContainer->addChild(amount);
}

void KingsGiftCell::addBG(int height)
{
    const auto top = static_cast<float>(height - aboveIcons);
    m_cellBGNode->removeAllChildren();
    // The tiles fill just the rows of icons: at a height of 480 they go from 75 to 335, which is
    // 260 or two rows. The old ones are removed first because the height changes with the gift.
    stackTiles(m_cellBGNode, "Kingsreward_BG.png", belowIcons, top, {0, 0});
    m_sprItemBG->setPreferredSize(
        {m_sprItemBG->getContentSize().width, static_cast<float>(height - belowIcons - aboveIcons)});
    m_iconContainer->setPositionY(top);
    m_sprItemBG->setPositionY(top + 10);
}

bool KingsGiftCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Only touches on the button are followed, and not where the list has clipped the cell away.
    return isTouchInside(m_giftBtn, touch) && isTouchUnclipped(this, touch);
}

void KingsGiftCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The gift and the office are checked again here, since either may have changed since the
    // button was drawn. A finger that has moved 20 or more was scrolling and gives nothing away.
    if (YesNoDialog::refuseAbroad() || !m_gift->isLeft() || !OfficeInfo::isKing(player().officer) ||
        !isTouchInside(m_giftBtn, touch) || movedDistance(touch) >= 20)
        return;
    // The 0 stands where an appointment passes its office id.
    openPanel(
        AllianceInviteView::create(0, AllianceInviteView::kingsGift, m_gift->presentId, m_gift->pDialogId));
}

// All of them

KingsGiftView* KingsGiftView::create()
{
    return createWith<KingsGiftView>(&KingsGiftView::init);
}

bool KingsGiftView::init()
{
    constexpr float usualHeight = 852;
    PopupBaseView::init();
    useSheets(this, {8, 7, 310});
    setIsHDPanel(true);
    const Node* root = loadLayout(this, "KingsGiftView");
    const Size window = Director::shared()->getWinSize();
    if (isHD())
    {
        setContentSize(window);
    }
    else if (root)
    {
        // The layout is made for a height of 852. In a window of 1000 the list grows by 148, and
        // the background and the lower node move down by as much; in a lower window extra is
        // negative and all goes the other way.
        const float extra = std::trunc(window.height - usualHeight);
        m_listContainer->growBy(0, extra);
        m_bgContainer->moveBy(0, -extra);
        m_downNode->moveBy(0, -extra);
    }
    // Both functions read m_gifts when the table asks, so a new list needs no more than
    // reloadData.
    m_table = ListView::in(
        m_listContainer, byScreen(Size{640, 140}, Size{1536, 322}), [this] { return m_gifts.size(); },
        [this](int i) { return m_table->cell<KingsGiftCell>(m_gifts[i].getObject()); });
    m_table->setCellSizes(
        [this](int i)
        {
            // Telephone units, enlarged for tablets: a card of 480 becomes 1104 high, by the same
            // ratio as 140 to 322 above.
            const auto height = static_cast<float>(KingsGiftCell::heightFor(*m_gifts[i]));
            return byScreen(Size{640, height}, Size{1536, height * 2.3f});
        });
    m_table->setTouchPriority(1);
    // The title is a label of the layout on tablets and belongs to the popup's frame on
    // telephones.
    if (isHD())
        m_titleTxt->setString(localText("110122"));
    else
        setTitleName(localText("110122"));
    CCCommonUtils::setButtonTitle(m_introBtn, localText("108730"));
    CCCommonUtils::setButtonTitle(m_historyBtn, localText("110110"));
    m_fireNode1->addChild(ParticleFireAni::create());
    m_fireNode2->addChild(ParticleFireAni::create());
    // Anchored at the lower edge, so the wall needs no extra tile to reach the top.
    addWall(m_bgContainer, 0, {0, 0});
    return true;
}

bool KingsGiftView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_listContainer, m_downNode, m_buildBG, m_introBtn, m_historyBtn, m_bgContainer, m_fireNode1,
                 m_fireNode2, m_titleTxt);
}

ControlHandler KingsGiftView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onIntroClick", &KingsGiftView::onIntroClick)
        .does("onHistoryClick", &KingsGiftView::onHistoryClick);
}

void KingsGiftView::onEnter()
{
    if (isHD())
        UIComponent::getInstance()->showPopupView(HudModes::ownTitle, true);
    PopupBaseView::onEnter();
    getData();
}

/** Again at each entrance: the player may come back from giving one away. */
void KingsGiftView::getData()
{
    request(this, new KingsGiftGetInfoCommand).then(&KingsGiftView::getDataBack);
}

void KingsGiftView::getDataBack(ValueDict* reply)
{
    // The former list stays on screen until the reply is here; it is replaced as a whole, never
    // merged.
    m_gifts.clear();
    for (const ValueDict* entry : reply->records("List"))
    {
        KingsGiftInfo* gift = KingsGiftInfo::create();
        gift->presentId = entry->getText("presentId");
        gift->pDialogId = entry->getText("pDialogId");
        gift->rewardId = entry->getText("rewardId");
        gift->reward = entry->getArray("reward");
        gift->usedCount = entry->getInt("usedCount");
        gift->total = entry->getInt("total");
        m_gifts.emplace_back(gift);
    }
    // Last, because the table takes the number and the heights of its cells from m_gifts.
    m_table->reloadData();
}

void KingsGiftView::onIntroClick(RefObject* /*sender*/, unsigned /*event*/)
{
    CCCommonUtils::showHelpShiftFAQ("45201");
}

void KingsGiftView::onHistoryClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(GiftGiveHistoryView::create());
}
