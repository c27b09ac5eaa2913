/*
 * Shows the player's VIP points, VIP time and flash sale button, with one scrolling page per level
 * that horizontal swipes turn. The layout is loaded first in init, since it binds the members;
 * then the sizes are fitted, the bar and list built and everything filled. setVipProgress is the
 * central refresh: init, onEnter and the "vip.refresh" event run it, and it returns to the page of
 * the player's own level. A swipe goes from ccTouchBegan through ccTouchMoved to ccTouchEnded,
 * which starts turnPage, whose animation finishes in turnedPage. From the first horizontal move
 * until endSwipe, m_isPaging keeps new touches out.
 */
#include "view/popup/offers/VipDetailView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCClipNode.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJBMFont.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/GUI/ZVHeadImgNode.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/Easings.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/ValueDict.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/GoldExchangeItem.h"
#include "view/popup/dialogs/TipsVipView.h"
#include "view/popup/items/UseToolView.h"
#include "view/popup/offers/PanicBuyingView.h"
#include "view/popup/offers/VipDetailCell.h"
#include "view/popup/offers/VipUtil.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

namespace
{
constexpr int lastPage = 9; // it compares with level 10
constexpr Color3B pressedColor = {166, 166, 166};

float barWidth()
{
    return byScreen(450, 1113);
}

// Ids count up from the offset at level 1, so level 3 is read from row "7002". A level without a
// row gives 0 points, which showBar has to cope with.
int pointsOf(int level)
{
    return VipUtil::getVipItemValueByKey(std::to_string(VipConstants::VIP_DATA_ID_OFFSET + level - 1),
                                         "point");
}

std::string levelName(int level)
{
    return localText("7000070", {CC_CMDITOA(level)});
}

std::string inBrackets(int points)
{
    return "(" + CC_CMDITOA(points) + ")";
}
} // namespace

VipDetailView* VipDetailView::create()
{
    return createWith<VipDetailView>(&VipDetailView::init);
}

bool VipDetailView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {6, 8, 105});
    loadLayout(this, "VipMain");
    setTitleName(localText("103000"));
    // Must come before makeList, which takes the size of the scroll view from the container that
    // is stretched here.
    fitWindow();
    for (const Bound<CCLabelQJBMFont>& label :
         {m_vipLvText, m_currentVIPText, m_NextVIPText, m_lblVIP2, m_lblVIP4})
        label->setFntFile("pve_fnt_title.fnt");
    m_loginDayText->setString(localText("103044"));
    m_vipLeftTimeText->setString(localText("103011"));
    m_getBtnLabel->setString(localText("138054"));
    m_tipsLabel->setString(localText("7000083"));
    makeBar();
    makeList();

    showLevel();
    showFlashSale();
    showPicture();
    // The argument is unused, so the event's handler can be called directly for the first fill. It
    // needs the clip from makeBar and the scroll view from makeList.
    setVipProgress(nullptr);

    observeOnStage(this, "vip.refresh", &VipDetailView::setVipProgress);
    touchesOnStage(this, 2, Swallow::no);
    return true;
}

/** The list takes the height that the window has more than the layout. */
void VipDetailView::fitWindow()
{
    float gained = stretchBG(m_buildBG);
    if (isHD())
    {
        const Size window = Director::shared()->getWinSize();
        m_buildBG->setContentSize(window);
        // On HD this replaces what stretchBG returned: a window 2732 high gains 684 over the
        // layout's 2048.
        gained = std::trunc(window.height - 2048);
    }
    for (Node* part : partsOf(m_listContainer, m_listBG))
        part->growBy(0, gained);
    // The list has become taller by this amount, so the part below it and the background move down
    // by the same amount.
    m_downNode->moveBy(0, -gained);
    m_buildBG->moveBy(0, -gained);
}

/** The second half mirrors the first. */
void VipDetailView::makeBar()
{
    if (isHD())
        m_progressBarNode->setContentSize({1113, 208});
    // The clip is what shows progress: both fills keep their full size, and showBar only changes
    // the width of the clip over them.
    m_barClip = CCClipNode::create(450, 116);
    m_barClip->setAnchorPoint({0, 0.5f});
    m_progressBarNode->addChild(m_barClip);
    m_barFill1 = CCLoadSprite::createSprite("vip_tianchng.png");
    m_barFill2 = CCLoadSprite::createSprite("vip_tianchng.png");
    m_barFill2->setFlipX(true);
    m_barFill2->setPositionX(barWidth() / 2);
    for (Node* half : partsOf(m_barFill1, m_barFill2))
    {
        half->setAnchorPoint({0, 0.5f});
        // Half of the height of 58 that showBar gives the clip; with the anchor at 0.5 the fill is
        // centred in it.
        half->setPositionY(29);
        if (isHD())
            half->setScale(1113 / 450.f, 104 / 58.f);
        m_barClip->addChild(half);
    }
}

void VipDetailView::makeList()
{
    const Size& size = m_listContainer->getContentSize();
    // Pages hang on a node of their own, so that showPage can remove them all without touching the
    // scroll view's other content.
    m_pageNode = Node::create();
    m_scrollView = ScrollView::create({std::trunc(size.width), std::trunc(size.height)});
    m_scrollView->setTouchPriority(1);
    m_scrollView->setDirection(ScrollDirection::vertical);
    m_scrollView->addChild(m_pageNode);
    m_listContainer->addChild(m_scrollView);
}

// Entering again also drops the page that the player had turned to and shows that of his own
// level.
void VipDetailView::onEnter()
{
    PopupBaseView::onEnter();
    setVipProgress(nullptr);
}

// What it shows

void VipDetailView::showPicture()
{
    constexpr int size = 130;
    m_picHeadNode->removeAllChildren();
    if (player().isUseCustomPic())
        ZVHeadImgNode::create()->initHeadImgUrl2(m_picHeadNode, player().getCustomPicUrl(), 1, size, true);
    else
        m_picHeadNode->addChild(
            CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(player().getPic()), size, true));
}

// The button appears when at least one pack on sale has a popup and its image isn't "close". Its
// label is a separate node and has to be switched along with it.
void VipDetailView::showFlashSale()
{
    const auto isOffered = [](const GoldExchangeItem* pack)
    { return pack->popup != 0 && pack->popup_image != "close"; };
    const bool isThere = std::ranges::any_of(PanicBuyingView::packsOnSale(), isOffered);
    m_getBtn->setVisible(isThere);
    m_getBtnLabel->setVisible(isThere);
}

void VipDetailView::setVipProgress(RefObject* /*object*/)
{
    const int level = VipUtil::getVipLevel(player().vipPoints);
    m_desText->setString(localText("103045", {CC_ITOA(player().nextDayVipPoints)}));
    m_vipLvText->setString(localText("103001", {std::to_string(level)}));
    // A page compares its level with the next one, so a player at level 10 gets page 9, which
    // shows levels 9 and 10.
    m_pageLevel = std::min(level, lastPage);
    showPage();
    showBar(m_pageLevel);
    setBtnState();
}

void VipDetailView::showLevel()
{
    const bool hasLevel = player().vipPoints >= VipConstants::leastPoints;
    m_barNode->setVisible(hasLevel);
    m_vipLvText->setVisible(hasLevel);
    m_vipLeftTimeText->setVisible(!hasLevel);
    m_tipsLabel->setVisible(!hasLevel);
}

// Shows the points between the thresholds of this level and the next. Turning pages doesn't call
// it, so the bar stays with the level that setVipProgress chose.
void VipDetailView::showBar(int level)
{
    const int points = player().vipPoints;
    const int low = pointsOf(level);
    const int high = pointsOf(level + 1);
    m_vipLastPointNumText->setString(inBrackets(low));
    m_vipNextPointNumText->setString(inBrackets(high));
    m_vipCurrentPointNumText->setString(CC_CMDITOA(points));
    m_lblVIP2->setString(levelName(level));
    m_lblVIP4->setString(levelName(level + 1));

    // Equal thresholds, such as 0 and 0 when both rows are missing, would divide by zero; a span
    // of 1 avoids that.
    const double span = high == low ? 1 : high - low;
    // With thresholds of 1000 and 3000, 1500 points fill 0.25, which is 112.5 of a bar 450 wide.
    // The clamp keeps the bar full for points beyond the upper threshold and empty below the lower
    // one.
    const auto filled = static_cast<float>(std::clamp((points - low) / span, 0., 1.));
    m_barClip->setContentSize({filled * barWidth(), 58});
    // The marker is placed in the coordinates of the bar's parent, hence the bar's own position is
    // added; the number then follows the marker.
    m_sprVip->setPositionX(m_progressBarNode->getPositionX() + filled * barWidth());
    m_vipCurrentPointNumText->setPositionX(m_sprVip->getPositionX());
}

void VipDetailView::setBtnState()
{
    const bool isActive = player().vipEndTime > worldTime();
    // This runs at every refresh, so the endless rotation from the last time has to stop before
    // another one starts.
    m_sprActive2->stopAllActions();
    for (Sprite* icon : {m_sprActive1.getObject(), m_sprActive2.getObject()})
        if (icon)
            CCCommonUtils::setSpriteGray(icon, !isActive);
    // Two full turns in 20 seconds, over and over; without VIP time the icon rests at a fixed
    // angle.
    if (isActive)
        m_sprActive2->runAction(RepeatForever::create(RotateTo::create(20, 720)));
    else
        m_sprActive2->setRotation(30);
}

void VipDetailView::refreshPageFlag()
{
    m_currentVIPText->setString(levelName(m_pageLevel));
    m_NextVIPText->setString(levelName(m_pageLevel + 1));
    // The flag moves 29 per page: page 1 puts it at -114, page 9 at 118.
    m_pageFlag->setPositionX(static_cast<float>(29 * (m_pageLevel - 1) - 114));
}

// Its pages

/** At once, also in the middle of a turn. */
void VipDetailView::showPage()
{
    m_pageNode->removeAllChildren();
    m_pageNode->setPositionY(byScreen(-135, -270));
    m_page = VipDetailCell::create(m_pageLevel - 1);
    m_pageNode->addChild(m_page);
    m_pageOffsetY = 0;
    scrollToTop(m_page);
    // The pages of a turn under way are gone, and turnedPage with them, so the swipe has to be
    // ended here or touches would stay locked out.
    endSwipe();
    refreshPageFlag();
}

void VipDetailView::scrollToTop(const VipDetailCell* page)
{
    const Size& list = m_listContainer->getContentSize();
    m_scrollView->setContentSize({list.width, page->getHG()});
    // The offset lines up the top edges: a page of 1000 in a list of 600 gets -400, and a page of
    // 400 gets 200 and so hangs from the top.
    m_scrollView->setContentOffset({0, list.height - page->getHG()});
}

void VipDetailView::endSwipe()
{
    m_isPaging = m_isHorizontalMove = false;
    m_scrollView->setTouchEnabled(true);
}

/** 1 is the next level's page, which comes from the right; -1 the one before. */
void VipDetailView::turnPage(int way)
{
    constexpr float duration = 0.3f;
    const auto moveTo = [](const Point& place)
    { return EaseSineOut::create(MoveTo::create(duration, place)); };
    // Holds on to the old page, because m_page is about to point to the new one.
    const CCSafeObject<VipDetailCell> old = m_page;
    m_pageLevel += way;
    m_page = VipDetailCell::create(m_pageLevel - 1);
    m_pageNode->addChild(m_page, 100);

    // The sign carries the direction: for the next level the new page starts at +width and the old
    // one leaves to -width; for the previous level it is the other way round.
    const float width = m_page->getContentSize().width * static_cast<float>(way);
    // The scroll area keeps the old page's height during the turn. A shorter page is therefore
    // raised: from 900 to 700 it lies 200 higher. A taller one stays at 0.
    if (way < 0)
        m_pageOffsetY = std::max(std::trunc(old->getHG() - m_page->getHG()), 0.f);
    m_page->setPosition(width, m_pageOffsetY);
    m_page->runAction(moveTo({0, m_pageOffsetY}));
    // The callback stands before RemoveSelf, so the old page is still in place when turnedPage
    // runs.
    old->runAction(Sequence::create(moveTo(old->getPosition() - Point(width, 0)),
                                    VoidCallback::create(this, &VipDetailView::turnedPage),
                                    RemoveSelf::create()));
}

// Takes back the raised position and only then fits the scroll area to the new page, so that both
// changes happen in one step.
void VipDetailView::turnedPage()
{
    m_page->setPosition(0, 0);
    m_pageOffsetY = 0;
    endSwipe();
    refreshPageFlag();
    scrollToTop(m_page);
}

// Touches

void VipDetailView::tint(Pressed part, bool isPressed)
{
    const Color3B color = isPressed ? pressedColor : Color3B(255, 255, 255);
    const std::vector<Sprite*> sprites =
        part == icons ? std::vector<Sprite*>{m_sprActive1, m_sprActive2}
                      : std::vector<Sprite*>{m_sprBar1, m_sprBar2, m_barFill1, m_barFill2};
    for (Sprite* sprite : sprites)
        if (sprite)
            sprite->setColor(color);
}

/** A hidden bar can be touched, too: that is how a player gets his first points. */
bool VipDetailView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    m_pressed = nothing;
    if (m_isPaging)
        return false;
    // The icons are tested first and win where they overlap the bar's touch area.
    if (isTouchInside(m_sprActive1, touch))
        m_pressed = icons;
    else if (isTouchInside(m_barTouchNode, touch))
        m_pressed = bar;
    // Any other touch is followed only if it begins on the list, where it may become a swipe.
    if (m_pressed == nothing)
        return isTouchInside(m_listContainer, touch);
    tint(m_pressed, true);
    return true;
}

void VipDetailView::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    // A press on the icons or the bar never turns into a swipe, and small movements still count as
    // a tap.
    if (m_pressed != nothing || isTap(touch, 9.999f))
        return;
    // Decided anew at each move. If the finger goes more up or down than sideways in the end, no
    // page turns, but scrolling stays off until the touch ends.
    m_isHorizontalMove = movedX(touch) > movedY(touch);
    if (!m_isHorizontalMove)
        return;
    m_isPaging = true;
    m_scrollView->setTouchEnabled(false);
}

void VipDetailView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The exchange clears the pressed part before a panel opens, so the state is already reset
    // whatever the panel does.
    if (const Pressed pressed = std::exchange(m_pressed, nothing); pressed != nothing)
    {
        tint(pressed, false);
        return pressed == icons ? openItems("use.vip.activity", "103004") : openItems("use.vip", "103002");
    }
    const float way = touch->getLocation().x - touch->getStartLocation().x;
    // A finger moving left asks for the next level, one moving right for the previous. On page 9 a
    // move to the left gives 10, which fails the range check, and the swipe simply ends.
    const int page = m_pageLevel + (way < 0 ? 1 : -1);
    if (m_isHorizontalMove && movedX(touch) > 10 && page >= 1 && page <= lastPage)
        turnPage(page - m_pageLevel);
    else
        endSwipe();
}

// Undoes the tint and the swipe without opening a panel or turning a page.
void VipDetailView::ccTouchCancelled(Touch* /*touch*/, TouchEvent* /*event*/)
{
    if (const Pressed pressed = std::exchange(m_pressed, nothing); pressed != nothing)
        tint(pressed, false);
    endSwipe();
}

void VipDetailView::openItems(const char* purpose, const char* title)
{
    openPanel(UseToolView::create(purpose, ValueDict::create(), title));
}

// Buttons

void VipDetailView::onTipBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(
        TipsVipView::create(localText("103030"), localText("103031") + "\n\n\n\n" + localText("103032")));
}

void VipDetailView::ongetBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (PanicBuyingView::packsOnSale().empty()) // it has ended meanwhile
        return;
    // This view is a popup too and may go with the others, so none of its members are used from
    // here on.
    PopupViewController::getInstance()->removeAllPopupView();
    openPopup(PanicBuyingView::create());
}

// Bindings

bool VipDetailView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_tipBtn, m_getBtn, m_getBtnLabel, m_vipLvText, m_vipLeftTimeText, m_loginDayText, m_desText,
                 m_tipsLabel, m_currentVIPText, m_NextVIPText, m_lblVIP2, m_lblVIP4, m_vipLastPointNumText,
                 m_vipNextPointNumText, m_vipCurrentPointNumText, m_barNode, m_progressBarNode, m_sprVip,
                 m_barTouchNode, m_sprBar1, m_sprBar2, m_sprActive1, m_sprActive2, m_picHeadNode,
                 m_listContainer, m_listBG, m_buildBG, m_downNode, m_pageFlag)
        .hides("m_vipAnimNode");
}

ControlHandler VipDetailView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    // The selector names must match the layout's spelling, which differs from the method's in the
    // second one.
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onTipBtnClick", &VipDetailView::onTipBtnClick)
        .does("onGetBtnClick", &VipDetailView::ongetBtnClick);
}
