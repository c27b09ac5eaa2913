/*
 * Shows what is to be bought with its price, lets the player choose how many, and follows the
 * purchase up to its reply. The opener supplies a callback that does the buying; the dialog hands
 * it the count, covers itself and listens for notices of the outcome. A success either sends the
 * icon flying or fades the panel quietly, while an end without success closes it. A target set
 * through setEffNodeRect decides where the icon flies and how the panel leaves; without one it
 * shrinks on the spot. The price type selects among alliance points, an item and a resource
 * throughout.
 */
#include "view/popup/store/StoreBuyConfirmDialog.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CountPicker.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/SoundController.h"
#include "controller/ToolController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/Easings.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/text/BitmapLabel.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/ConfirmTag.h"
#include "view/popup/dialogs/WaitInterface.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/items/UseResToolView.h"
#include "view/shapes/OnStage.h"

#include <cmath>

namespace
{
using Dialog = StoreBuyConfirmDialog;

float effectScale()
{
    return byScreen(1, 1.9f);
}

// Starts fast and slows towards the end, so the icon seems to settle in its place.
ActionInterval* glideTo(float seconds, const Point& place)
{
    return EaseExponentialOut::create(MoveTo::create(seconds, place));
}

CCSafeNotificationCenter* notices()
{
    return CCSafeNotificationCenter::sharedNotificationCenter();
}
} // namespace

StoreBuyConfirmDialog* StoreBuyConfirmDialog::show(const std::string& icon, const std::string& name,
                                                   const std::string& description, int price, int colour,
                                                   ObjectCallback* onBuy, const Point& startPoint,
                                                   int priceType, long amount)
{
    auto* dialog =
        createWith<Dialog>(&Dialog::init, icon, name, description, price, colour, priceType, amount);
    // When init refuses, nothing opens and the caller gets null, so the result has to be checked
    // before it is used.
    if (dialog)
        dialog->open(onBuy, startPoint);
    return dialog;
}

// Callback and starting point must be set before the popup opens, because onEnter begins the
// icon's flight from that point.
void StoreBuyConfirmDialog::open(ObjectCallback* onBuy, const Point& startPoint)
{
    setYesCallback(onBuy);
    setStartPos(startPoint);
    openPopup(this);
}

StoreBuyConfirmDialog::StoreBuyConfirmDialog() = default;
StoreBuyConfirmDialog::~StoreBuyConfirmDialog() = default;

bool StoreBuyConfirmDialog::init(const std::string& icon, const std::string& name,
                                 const std::string& description, int price, int colour, int priceType,
                                 long amount)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    setModelLayerOpacity(getForm().groundOpacity);
    CCLoadSprite::doResourceByCommonIndex(11, true); // the opener releases it
    // Ground and icon node are indispensable, since every animation uses them. The number node and
    // the effect sprites may be missing from a layout and are tested where they are needed.
    if (!CCBLoadFile(getForm().layout, this, this) || !m_sprBG || !m_nodeIcon)
        return false;
    setContentSize(Director::shared()->getWinSize());
    // Both must be set before addCurrency and setCostString, which read them.
    m_price = price;
    m_priceType = priceType;

    addDescription(description);
    // A negative colour means that no coloured ground is wanted. It goes in before the icon so
    // that it lies beneath it.
    if (colour >= 0)
        addToIconBox(CCLoadSprite::createSprite(CCCommonUtils::getToolBgByColor(colour)));
    addToIconBox(CCLoadSprite::createSprite(icon, true, CCLoadSpriteType::goods));
    if (amount > 0)
        addBadge(amount, colour);
    m_lblTitle->setString(name);
    m_lblDesc->setString(priceType == alliancePoints ? localText("115817", {name}) : localText("104919"));
    m_buyLabel->setString(localText("102148"));
    m_btnOk->setTouchPriority(1);
    addCurrency();
    // There is no picker yet, so this shows the price of one.
    setCostString();
    // The ground stays hidden until showBG, while the icon is already on its way in.
    m_sprBG->setVisible(false);
    if (m_numNode)
        m_numNode->setVisible(false);
    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, allianceBuyFailed, &Dialog::removeWaitInter, Missed::forget);
    // Layouts without the effect sprites are finished here. setEffNodeRect leaves the target empty
    // for them, so the later steps do not touch these sprites.
    if (!m_sprEffect)
        return true;
    m_lblEffect->setString(localText(priceType == alliancePoints ? "104900" : "104901"));
    m_lblEffect->setVisible(false);
    m_sprEffect->setOpacity(0);
    m_sprEffect1->setOpacity(0);
    return true;
}

// Measures the text at the room's width with free height, and puts it into a scroll view only if
// it is too tall.
void StoreBuyConfirmDialog::addDescription(const std::string& description)
{
    const Size room = m_subNode->getContentSize();
    CCLabelQJ* label = CCLabelQJ::create(description, isHD() ? getForm().padFontSize : 24, {room.width, 0},
                                         HorizontalAlignment::left, VerticalAlignment::top);
    label->setColor({169, 132, 71});
    label->setAnchorPoint({0, 1});
    const float height = std::trunc(label->getShownSize().height);
    // The label hangs from its upper left corner. In a room 100 high, a text of 60 hangs from y =
    // 100, the room's top, and one of 250 from y = 250, the top of the scrolled content.
    label->setPosition(0, std::max(height, room.height));
    if (height <= room.height)
    {
        m_subNode->addChild(label);
        return;
    }
    ScrollView* scroll = ScrollView::create(room);
    scroll->setDirection(ScrollDirection::vertical);
    scroll->setContentSize({room.width, height});
    scroll->addChild(label);
    // Content starts from its lower edge, so it is pushed down to show the first line: 100 - 250 =
    // -150 for a text of 250 in a room of 100.
    scroll->setContentOffset({0, room.height - height});
    m_subNode->addChild(scroll);
}

// Fits the picture into the frame less 20 in both directions, keeping its proportions. With a
// frame of 120 by 120, a picture of 200 by 100 gets min(0.5, 1) = 0.5. Small pictures are enlarged
// in the same way.
void StoreBuyConfirmDialog::addToIconBox(Sprite* sprite)
{
    constexpr float rim = 20;
    const Size frame = m_sprIconBG->getContentSize();
    const Size own = sprite->getContentSize();
    // A picture without a size keeps its scale, as the division would fail.
    if (own.width > 0 && own.height > 0)
        sprite->setScale(std::min((frame.width - rim) / own.width, (frame.height - rim) / own.height));
    sprite->setPosition(m_sprIconBG->getPosition());
    m_nodeIcon->addChild(sprite);
}

// Lays a strip across the icon, as wide as the frame and 0.3 of its height, and fits the number
// into it. For a frame of 100 by 100 the strip is 30 high, and a number of 90 by 60 is scaled by
// min(30 / 60, 100 / 90) = 0.5.
void StoreBuyConfirmDialog::addBadge(long amount, int colour)
{
    const Size frame = m_sprIconBG->getContentSize();
    const Size size(frame.width, frame.height * 0.3f);
    NineSprite* ground = CCLoadSprite::createScale9Sprite("BG_quatnity.png");
    ground->setColor(CCCommonUtils::getItemColor(colour));
    ground->setOpacity(200);
    ground->setPreferredSize(size);
    ground->setPositionY(size.height / 2);
    m_nodeIcon->addChild(ground);
    // If the number cannot be made, the strip stays without it.
    if (BitmapLabel* number = BitmapLabel::create(CC_ITOA_K(amount), "pve_fnt_boss.fnt"))
    {
        const Size own = number->getContentSize();
        number->setScale(std::min(size.height / own.height, size.width / own.width));
        number->setPosition(ground->getPosition());
        m_nodeIcon->addChild(number);
    }
}

// Alliance points are tested before the comparison with crystal, here as in canPay and
// tellShortage. Above crystal the price type is itself the id of the item to pay with; the rest
// are types of resources.
void StoreBuyConfirmDialog::addCurrency()
{
    m_costNode->removeAllChildren();
    if (m_priceType == alliancePoints)
    {
        Sprite* points = CCLoadSprite::createSprite("Contribution_icon1.png");
        points->setScale(0.7f);
        m_costNode->addChild(points);
        m_costNode->setZOrder(2);
    }
    else if (m_priceType > crystal)
    {
        Node* piece = Node::create();
        Sprite* frame = CCLoadSprite::createSprite("Items_icon_kuang2.png");
        const Size size = frame->getContentSize();
        piece->addChild(frame);
        CCCommonUtils::createGoodsIcon(m_priceType, piece, {size.width - 20, size.height - 20});
        // Brings the framed item to a width of 38, so a frame of 76 is halved. The lower bound of
        // 1 guards against dividing by a width of zero.
        piece->setScale(38 / std::max(size.width, 1.f));
        piece->setPositionY(-5);
        m_costNode->addChild(piece);
    }
    else if (const std::string icon = CCCommonUtils::getResourceIconByType(m_priceType); !icon.empty())
        m_costNode->addChild(CCLoadSprite::createSprite(icon));
}

// Bindings

bool StoreBuyConfirmDialog::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_btnOk, m_buyLabel, m_costNum, m_costNode, m_nodeIcon, m_sprIconBG, m_lblDesc, m_subNode,
                 m_lblTitle, m_sprBG, m_lblEffect, m_sprEffect, m_sprEffect1, m_numNode, m_editNode,
                 m_barNode, m_touchNode);
}

ControlHandler StoreBuyConfirmDialog::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("keyPressedBtnOk", &Dialog::keypressedBtnOk)
        .does("onAddClick", &Dialog::onAddClick)
        .does("onSubClick", &Dialog::onSubClick);
}

// On and off the stage

void StoreBuyConfirmDialog::onEnter()
{
    PopupBaseView::onEnter();
    takeConfirmTag(this);
    showDialog();
}

void StoreBuyConfirmDialog::onExit()
{
    // However the dialog leaves the stage, its purchase notices are unsubscribed and the cover is
    // taken off before the base class finishes.
    stopWaiting();
    PopupBaseView::onExit();
}

// Reads the icon's place and scale from the layout first, since the flight ends there and the icon
// is moved away at once.
void StoreBuyConfirmDialog::showDialog()
{
    const Point home = m_nodeIcon->getPosition();
    const float homeScale = m_nodeIcon->getScale();
    // The alliance's shop tells the middle of its icon, all others the lower left.
    m_startPos = m_nodeIcon->getParent()->convertToNodeSpace(m_startPos) +
                 (m_priceType == alliancePoints ? Point() : Point(60, 60));
    m_nodeIcon->setPosition(m_startPos);
    m_nodeIcon->setScale(byScreen(0.8f, homeScale * 0.8f));
    // Three things run side by side: the flight takes 0.5 seconds, the growth 0.25, and the ground
    // starts to appear after 0.15, before the icon has arrived.
    m_nodeIcon->runAction(Spawn::create(
        glideTo(0.5f, home), ScaleTo::create(0.25f, homeScale),
        Sequence::create(DelayTime::create(0.15f), VoidCallback::create(this, &Dialog::showBG))));
}

void StoreBuyConfirmDialog::showBG()
{
    m_sprBG->setVisible(true);
    m_sprBG->runAction(FadeIn::create(0.1f));
}

// A touch on the panel is not claimed. One outside shrinks the panel for a quarter of a second and
// then closes it, even if a purchase is still waiting for its reply.
bool StoreBuyConfirmDialog::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    if (isTouchInside(m_touchNode, touch))
        return false;
    m_sprBG->getParent()->runAction(
        Sequence::create(ScaleTo::create(0.25f, 0), VoidCallback::create(this, &Dialog::closeDialog)));
    return true;
}

void StoreBuyConfirmDialog::closeDialog()
{
    // Sequences still running on these nodes end in calls to this dialog, such as flyIcon or
    // closeDialog itself, and must not fire after the closing.
    for (Node* moving : partsOf(m_sprBG, m_nodeIcon, m_sprEffect, m_sprEffect1))
        moving->stopAllActions();
    closeSelf();
}

/** The back key and whatever closes all popups come by here too: the opener must hear of those as well. */
void StoreBuyConfirmDialog::onRemoveAnimationPlayBack(bool cleanup)
{
    // The callback is moved into a local and the member cleared before the base class acts. So it
    // runs once even if this method is entered again, and it outlives whatever the removal
    // releases.
    const CCSafeObject<VoidCallback> callback = m_closeCallback;
    m_closeCallback = nullptr;
    PopupBaseView::onRemoveAnimationPlayBack(cleanup);
    if (callback)
        callback->execute();
}

// How many

void StoreBuyConfirmDialog::showSliderBar(int maxCount)
{
    // Until this is called there is no picker, getCount gives 1 and the plus and minus buttons do
    // nothing. Afterwards a change in the picker refreshes the cost and its colour.
    m_picker = CountPicker::create(m_barNode, m_editNode, maxCount, CountPicker::Digits::grouped,
                                   [this] { setCostString(); });
    m_numNode->setVisible(true);
}

int StoreBuyConfirmDialog::getCount() const
{
    return m_picker ? m_picker->getCount() : 1;
}

void StoreBuyConfirmDialog::onAddClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_picker)
        m_picker->add(1);
}

void StoreBuyConfirmDialog::onSubClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_picker)
        m_picker->add(-1);
}

// Compares the price for the whole count with what the player has: at a price of 30 and a count of
// 4, 120 are needed. If the price is an item, the number owned of that item is what counts.
bool StoreBuyConfirmDialog::canPay() const
{
    const int total = m_price * getCount();
    if (m_priceType == alliancePoints)
        return player().allianceInfo.alliancepoint >= total;
    if (m_priceType > crystal)
        return toolOf(m_priceType).getCNT() >= total;
    return CCCommonUtils::isEnoughResourceByType(m_priceType, total);
}

// Red marks a sum that the player cannot pay, but the button stays enabled, as pressing it then
// explains the shortage.
void StoreBuyConfirmDialog::setCostString()
{
    const Color3B enough = m_priceType == alliancePoints ? Color3B{255, 225, 0} : Color3B{255, 255, 255};
    m_costNum->setString(CC_CMDITOA(m_price * getCount()));
    m_costNum->setColor(canPay() ? enough : Color3B{255, 0, 0});
}

// Buying

void StoreBuyConfirmDialog::keypressedBtnOk(RefObject* /*sender*/, unsigned /*event*/)
{
    // The cover doubles as the sign of a running purchase, so a second press cannot start another.
    if (m_waitInterface)
        return;
    // A single piece is bought at once. A larger count is asked about again, with the number
    // behind the name, as in "Name x 3".
    if (!canPay())
        tellShortage();
    else if (getCount() == 1)
        onOKBuy();
    else
        YesNoDialog::showYesDialog(
            localText(m_priceType == alliancePoints ? "115817" : "104954",
                      {m_lblTitle->getString() + (" x " + std::to_string(getCount()))}),
            false, VoidCallback::create(this, &Dialog::onOKBuy));
}

// For alliance points a hint suffices and the panel stays open. In the other cases a message or a
// way to get more takes over and the panel closes.
void StoreBuyConfirmDialog::tellShortage()
{
    if (m_priceType == alliancePoints)
    {
        hint("115827");
        return;
    }
    // The dialog may fail to appear, so the title is set only when there is one.
    const auto tell = [](const std::string& text, const std::string& yesTitle, VoidCallback* onYes)
    {
        if (YesNoDialog* notice = YesNoDialog::showYesDialog(text, false, onYes))
            notice->setYesButtonTitle(yesTitle);
    };
    if (m_priceType > crystal)
        YesNoDialog::showYesDialog(
            localText("104957", {toolOf(m_priceType).getName(), m_lblTitle->getString()}));
    else if (m_priceType == gold)
        YesNoDialog::gotoPayTips();
    else if (const std::string name = CCCommonUtils::getResourceNameByType(m_priceType);
             m_priceType == crystal)
        tell(localText("111656", {name}), localText("101274"), nullptr);
    else
        tell(localText("104943", {name, name}), localText("104944", {name}),
             VoidCallback::create(this, &Dialog::onOkBuyResource));
    closeDialog();
}

void StoreBuyConfirmDialog::onOkBuyResource()
{
    openPanel(UseResToolView::create(m_priceType, "", ""));
}

void StoreBuyConfirmDialog::onOKBuy()
{
    // The question about a larger count can outlast this dialog, and a yes given after it has left
    // the stage must not buy anything.
    if (!m_yesCallback || !isRunning())
        return;
    const KeepAlive keepAlive(this); // a purchase may fail at once
    m_waitInterface = GameController::getInstance()->showWaitInterface(this, 64);
    // Cover and observers have to be in place before the callback runs, because the reply can come
    // while it is still executing and would be missed otherwise.
    notices()->addObserver(this, &Dialog::playBuyEffect, bought);
    notices()->addObserver(this, &Dialog::playBuyWithoutEffect, boughtQuietly);
    notices()->addObserver(this, &Dialog::onPurchaseEnd, ToolController::purchaseEnd);
    // The count travels as the callback's object, so the opener's handler receives it boxed as an
    // integer.
    m_yesCallback->setObject(BoxedInt::create(getCount()));
    m_yesCallback->execute();
}

/** The reply to a purchase may come after its dialog was closed and another one opened. */
bool StoreBuyConfirmDialog::isOfAnother(RefObject* itemId) const
{
    // Counts as another's only if both ids are known and differ. A notice without an id, or a
    // dialog whose m_itemId is 0, is taken as a match; with 200 here and 300 in the notice it is
    // not.
    return itemId && m_itemId != 0 && numberIn(itemId) != m_itemId;
}

/** Success is told before the end, and has stopped the waiting. */
void StoreBuyConfirmDialog::onPurchaseEnd(RefObject* itemId)
{
    // If the cover is still up at the end, no success was heard, so the panel closes. After a
    // success this does nothing and the flight can play out.
    if (m_waitInterface && !isOfAnother(itemId))
        closeDialog();
}

// Serves as the observer of a failed alliance purchase as well: the cover goes, the panel stays
// and the button works again.
void StoreBuyConfirmDialog::removeWaitInter(RefObject* /*object*/)
{
    if (m_waitInterface)
        m_waitInterface->remove();
    m_waitInterface = nullptr;
}

void StoreBuyConfirmDialog::stopWaiting()
{
    // These have to be the same three notices that onOKBuy subscribes to. onExit comes through
    // here even when nothing was bought.
    for (const char* notice : {bought, boughtQuietly, ToolController::purchaseEnd})
        notices()->removeObserver(this, notice);
    removeWaitInter(nullptr);
}

// What was bought flies away

void StoreBuyConfirmDialog::setEffNodeRect(const Rect& rect)
{
    // Without the sprite the target stays unset, and the purchase ends as if none had been given.
    if (!m_sprEffect)
        return;
    // The rectangle's origin is in world coordinates. It is converted once for the effect sprites
    // and once for the icon, as the two can have different parents.
    const Point place = m_sprEffect->getParent()->convertToNodeSpace(rect.origin);
    m_sprEffect->setScale(effectScale());
    m_sprEffect->setPosition(place);
    m_lblEffect->setPosition(place);
    m_sprEffect1->setPosition(place + Point(0, byScreen(33, 65)));
    // The size is enlarged like the sprite: at a scale of 1.9, a width of 80 counts as 152.
    m_effNodeSize = {rect.size.width * effectScale(), rect.size.height * effectScale()};
    m_effNodePos = m_nodeIcon->getParent()->convertToNodeSpace(rect.origin);
}

// Position and size both at their defaults stand for no target, so either one differing is enough.
bool StoreBuyConfirmDialog::hasEffectTarget() const
{
    return m_effNodePos != Point() || m_effNodeSize != Size();
}

void StoreBuyConfirmDialog::playBuyWithoutEffect(RefObject* /*object*/)
{
    stopWaiting();
    // stopWaiting has just taken away the cover that blocks a second press, so the button itself
    // has to be disabled while the panel fades.
    m_btnOk->setEnabled(false); // the panel stays for a second
    hideEffect();
}

void StoreBuyConfirmDialog::playBuyEffect(RefObject* itemId)
{
    // Tested before anything is stopped, so the reply to another purchase leaves this one waiting.
    if (isOfAnother(itemId))
        return;
    stopWaiting();
    m_sprBG->setVisible(false);
    m_nodeIcon->stopAllActions(); // it may still be flying in
    m_nodeIcon->runAction(
        Spawn::create(ScaleTo::create(1.4f, effectScale()), glideTo(1, m_sprBG->getPosition())));
    // Light and particles come after 0.8 seconds, and the icon leaves 1.7 later, at 2.5 in all. By
    // then the growth of 1.4 seconds and the glide of 1 are over.
    m_nodeIcon->runAction(
        Sequence::create(DelayTime::create(0.8f), VoidCallback::create(this, &Dialog::showEffect),
                         DelayTime::create(1.7f), VoidCallback::create(this, &Dialog::flyIcon)));
}

void StoreBuyConfirmDialog::showEffect()
{
    SoundController::sharedSound()->playEffects("harvest_light");
    for (const char* name : {"MallBag_1", "MallBag_2", "MallBag_3"})
        if (Node* particles = ParticleController::createParticle(name))
        {
            // They go to the ground's parent, since the ground is hidden by now and would hide its
            // children too. One step below the icon's order keeps them behind it.
            particles->setPosition(m_sprBG->getPosition());
            m_sprBG->getParent()->addChild(particles, m_nodeIcon->getZOrder() - 1);
        }
    if (!hasEffectTarget())
        return;
    m_lblEffect->setVisible(true);
    m_sprEffect->runAction(FadeIn::create(1));
    m_sprEffect1->runAction(FadeIn::create(1));
}

void StoreBuyConfirmDialog::flyIcon()
{
    // Without a target the icon shrinks where it is, and hideEffect then closes the dialog
    // directly.
    if (!hasEffectTarget())
    {
        m_nodeIcon->runAction(
            Sequence::create(ScaleTo::create(0.3f, 0), VoidCallback::create(this, &Dialog::hideEffect)));
        return;
    }
    // A point above the target, slightly to the left: for a target at (100, 50) with a height of
    // 80 and an icon node 120 high it is (80, 250).
    const Point above = m_effNodePos + Point(-20, m_effNodeSize.height + m_nodeIcon->getContentSize().height);
    m_nodeIcon->runAction(
        Sequence::create(Spawn::create(ScaleTo::create(0.6f, 0.4f * effectScale()), glideTo(0.6f, above)),
                         VoidCallback::create(this, &Dialog::flyIcon1)));
}

/** The icon sinks in behind the target's picture. */
void StoreBuyConfirmDialog::flyIcon1()
{
    // The order is changed on the icon's parent, not on the icon, so that whole layer moves below
    // the target's picture.
    m_nodeIcon->getParent()->setZOrder(m_sprEffect->getZOrder() - 1);
    // Ends a fifth of the target's height below its position, plus an offset for the screen: a
    // height of 80 gives -16 before that offset.
    const Point inside = m_effNodePos + Point(0, byScreen(0.f, 30.f) - 0.2f * m_effNodeSize.height);
    m_nodeIcon->runAction(Sequence::create(Spawn::create(ScaleTo::create(0.3f, 0), glideTo(0.3f, inside)),
                                           VoidCallback::create(this, &Dialog::hideEffect)));
}

// The last step of both kinds of success. With a target the pictures fade for a second before the
// closing; without one there is nothing to fade.
void StoreBuyConfirmDialog::hideEffect()
{
    if (!hasEffectTarget())
    {
        closeDialog();
        return;
    }
    m_lblEffect->setVisible(false);
    // From the opacity that they have: without the flight they were never shown.
    m_sprEffect1->runAction(FadeTo::create(1, 0));
    // Only this sprite's sequence carries the closing; the other fade runs alongside for the same
    // second.
    m_sprEffect->runAction(
        Sequence::create(FadeTo::create(1, 0), VoidCallback::create(this, &Dialog::closeDialog)));
}
