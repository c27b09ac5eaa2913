/*
 * Draws the rows from which alliance members are chosen: a heading for each rank, with its members
 * below while it is open. The rows keep no lasting state of their own. A tap on a heading posts a
 * wish to open or close the rank, and a tap on a check box changes the list held by
 * ChooseUserView, from which the mark is then read back.
 */
#include "view/popup/mail/ChooseUserRows.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "view/popup/mail/ChooseUserView.h"
#include "view/popup/mail/ReportParts.h"
#include "view/shapes/OnStage.h"

namespace
{
constexpr float rowHeight = 75;
constexpr float rowMiddle = rowHeight / 2;
} // namespace

// A rank

ChooseUserNode* ChooseUserNode::create(const ChooseUserNodeItem& item, Node* bounds)
{
    return createWith<ChooseUserNode>(&ChooseUserNode::init, item, bounds);
}

int ChooseUserNode::heightOf(const ChooseUserNodeItem& item)
{
    // An open rank with three members is 60 + 3 * 75 = 285 high, a closed one 60. This must agree
    // with the positions set in setData, or the rows of the table would overlap or leave gaps.
    return 60 + (item.open ? static_cast<int>(rowHeight * item.members.size()) : 0);
}

bool ChooseUserNode::init(const ChooseUserNodeItem& item, Node* bounds)
{
    m_header = CCLoadSprite::createScale9Sprite("Mail_biaoti.png");
    m_header->setPreferredSize({Director::shared()->getWinSize().width - 50, 50});
    addChild(m_header);
    m_title = CCLabelQJTTF::create("", 22);
    m_title->setRoom(560);
    m_title->setAnchorPoint({0, 0.5f});
    m_title->setColor({208, 186, 160});
    addChild(m_title);
    m_members = Node::create();
    addChild(m_members);
    // The children must exist by now, because setData writes into them.
    setData(item, bounds);
    touchesOnStage(this, 1, Swallow::yes);
    return true;
}

void ChooseUserNode::setData(const ChooseUserNodeItem& item, Node* bounds)
{
    m_rank = item.rank;
    m_bounds = bounds;
    m_title->setString(plainLine(item.name));
    // setData can be called again for another rank, so the members of the previous one have to go
    // first.
    m_members->removeAllChildren();
    m_members->setVisible(item.open);
    const size_t shown = item.open ? item.members.size() : 0;
    for (size_t i = 0; i < shown; ++i)
    {
        Node* row = ChooseUserCell::create(item.members[i], i > 0, bounds);
        // Heights are counted from the bottom, so the first member gets the highest place: three
        // members stand at 150, 75 and 0.
        row->setPosition(0, rowHeight * (shown - 1 - i));
        m_members->addChild(row);
    }
    m_header->setPosition(305, rowHeight * shown + 30);
    m_title->setPosition(20, m_header->getPositionY());
}

bool ChooseUserNode::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The bounds are checked as well as the heading, so that a heading scrolled out of the visible
    // part does not react.
    return isTouchInside(m_bounds, touch) && isTouchInside(m_header, touch);
}

void ChooseUserNode::ccTouchEnded(Touch* touch, TouchEvent* event)
{
    // The finger has to be lifted on the heading too, so the test of the touch's beginning is used
    // again.
    if (!isTap(touch, 10) || !ccTouchBegan(touch, event))
        return;
    // The rank comes first, then the state wished for, which is the opposite of the present one.
    // The row itself stays as it is until setData brings the new state.
    ValueArray* wish = ValueArray::create();
    wish->add(BoxedInt::create(m_rank));
    wish->add(BoxedBool::create(!m_members->isVisible()));
    post(ChooseUserView::titleTapped, wish);
}

// A member

ChooseUserCell* ChooseUserCell::create(const AllianceInfoMember& member, bool showLine, Node* bounds)
{
    return createWith<ChooseUserCell>(&ChooseUserCell::init, member, showLine, bounds);
}

bool ChooseUserCell::init(const AllianceInfoMember& member, bool showLine, Node* bounds)
{
    // The id is needed early: addHead uses it for a custom portrait, and the check mark looks it
    // up in the list.
    m_uid = member.getUid();
    m_bounds = bounds;
    setContentSize({640, rowHeight});
    addHead(member);

    CCLabelQJTTF* name = CCLabelQJTTF::create(plainLine(member.getName()), 24);
    name->setRoom(400); // as far as the check box
    name->setColor({0, 0, 0});
    name->setAnchorPoint({0, 0.5f});
    name->setPosition(100, rowMiddle);
    addChild(name);

    m_checkBox = CCLoadSprite::createSprite("mail_check_bg.png");
    m_checkBox->setPosition(540, rowMiddle);
    addChild(m_checkBox);
    m_checkMark = CCLoadSprite::createSprite("mail_check_icon.png");
    m_checkMark->setPosition(m_checkBox->getPosition());
    // A row that is built anew, for instance after its rank was closed and opened, finds its mark
    // again in the shared list.
    m_checkMark->setVisible(ChooseUserView::isInChooseList(m_uid));
    addChild(m_checkMark);

    NineSprite* line = CCLoadSprite::createScale9Sprite("mail_line.png");
    line->setPreferredSize({640, 1});
    line->setPosition(320, rowHeight - 1);
    line->setVisible(showLine);
    addChild(line);
    touchesOnStage(this, 1, Swallow::yes);
    return true;
}

void ChooseUserCell::addHead(const AllianceInfoMember& member)
{
    Node* head = Node::create();
    head->setPosition(50, rowMiddle);
    head->setScale(0.6f);
    head->addChild(CCLoadSprite::createSprite("icon_kuang.png"));
    addChild(head);
    if (CCCommonUtils::isUseCustomPic(member.getPicVer()))
    {
        // A picture of the member's own takes the place of the stock portrait. Without one, an
        // empty head name falls back to a general icon.
        addCustomPortrait(head, m_uid, member.getPicVer(), 90);
        return;
    }
    Sprite* portrait = member.getHead().empty() ? CCLoadSprite::createSprite("guidePlayerIcon.png")
                                                : createPortrait(member.getHead());
    head->addChild(CCCommonUtils::setSpriteMaxSize(portrait, 90, true));
}

bool ChooseUserCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isTouchInside(m_bounds, touch) && isTouchInside(m_checkBox, touch);
}

void ChooseUserCell::ccTouchEnded(Touch* touch, TouchEvent* event)
{
    if (!isTap(touch, 10) || !ccTouchBegan(touch, event))
        return;
    if (ChooseUserView::isInChooseList(m_uid))
        ChooseUserView::removeFromChooseUsers(m_uid);
    else
        ChooseUserView::addToChooseUsers(m_uid);
    // The list is asked again instead of flipping the mark, so the mark shows what the list really
    // holds, even if the change was not accepted.
    m_checkMark->setVisible(ChooseUserView::isInChooseList(m_uid));
}
