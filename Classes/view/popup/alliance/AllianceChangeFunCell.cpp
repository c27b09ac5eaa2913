/*
 * Builds one row of the alliance's settings and turns touches into opening, closing and moving the
 * recruitment switch. init fixes the row's kind, which decides its icon and the panel that open()
 * shows; reset() hides the panels again and removes the input boxes. A touch is accepted in
 * ccTouchBegan, may become a drag in ccTouchMoved and takes effect in ccTouchEnded. After each
 * opening or closing positionChange is posted, since the row's height is then another.
 */
#include "view/popup/alliance/AllianceChangeFunCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/LogInData.h"
#include "controller/LocalController.h"
#include "engine/base/Clock.h"
#include "engine/control/HitTest.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "view/shapes/OnStage.h"

// The row and its gestures. What its editors do stands in AllianceChangeEditors.cpp.

AllianceChangeFunCell* AllianceChangeFunCell::create(const std::string& title, AllianceInfo* info, int kind)
{
    return createWith<AllianceChangeFunCell>(&AllianceChangeFunCell::init, title, info, kind);
}

AllianceChangeFunCell::~AllianceChangeFunCell()
{
    // The boxes call their delegate through this pointer, so one that outlives the row must not
    // keep it.
    for (EditBox* box : {m_castleBox.getObject(), m_powerBox.getObject()})
        if (box)
            box->setDelegate(nullptr);
}

bool AllianceChangeFunCell::init(const std::string& title, AllianceInfo* info, int kind)
{
    // The kind is the index here, so it must be from 0 to 5 and the icons must stand in the order
    // of the kinds.
    static constexpr const char* icons[] = {"changeAnnounce.png",     "changeRecurit.png",
                                            "changeAllianceName.png", "modifyAbbr.png",
                                            "allianceLanguage.png",   "allianceFlag.png"};
    // Kind and data are set first, because setTexts below reads both.
    m_kind = kind;
    m_info = info;
    CCBLoadFile("UpdateAllianceInfoCell", this, this);
    setContentSize(m_bg->getContentSize());
    m_nameTxt->setString(title);
    setTexts();
    m_itemcon->addChild(CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(icons[kind]), 80, true));
    // The language list is added by the scheduler after init has ended, not while the row is being
    // built.
    if (kind == language)
        scheduleOnce(&AllianceChangeFunCell::showTabView, 0);
    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, LogInData::renewed, &AllianceChangeFunCell::onDataRenewed);
    return true;
}

void AllianceChangeFunCell::setTexts()
{
    const int* costs = GlobalData::shared()->allianceCosts;
    CCCommonUtils::setButtonTitle(m_btnEdit, localText("115034"));
    CCCommonUtils::setButtonTitle(m_btnSave, localText("115035"));
    m_btnSave->setEnabled(false);
    m_announceTxt->setString(m_info->intro);
    m_touchTxt1->setString(localText("115053"));
    m_touchTxt2->setString(localText("115052"));
    m_tipResuitTxt->setString(localText("115051"));
    m_nameTip1->setString(localText("115065"));
    m_nameTip2->setString(localText("115010"));
    m_modifyNameTxt->setString(localText("115061"));
    m_nameGoldTxt->setString(CC_ITOA(costs[0]));
    m_abbrTip1->setString(localText("115059"));
    m_abbrTip2->setString(localText("115060"));
    CCCommonUtils::setButtonTitle(m_modifyAbbrBtn, localText("115061"));
    if (m_kind == language)
        m_allianceLangIntr->setString(localText("115238"));
}

// Bindings

bool AllianceChangeFunCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .asFamily("m_rank1Txt", m_rankTxt)
        .asFamily("m_inputRank", m_inputRank)
        .asFamily("m_check", m_check)
        .MEMBERS(m_bg, m_bg2, m_arrow, m_nameTxt, m_itemcon, m_funNode, m_iconNode, m_funNode1, m_announceTxt,
                 m_announceNode, m_btnEdit, m_btnSave, m_funNode2, m_touchTxt1, m_touchTxt2, m_tipResuitTxt,
                 m_touchBtnBg, m_touchBtn1, m_strictNode, m_ResTitle, m_castleText, m_FightText, m_DesText,
                 m_leftBar, m_rightBar, m_castleLevelNode, m_FightLevelNode, m_strictBtn, m_funNameNode,
                 m_nameTip1, m_nameTip2, m_modifyNameTxt, m_nameGoldTxt, m_inputNameNode, m_nameGold,
                 m_modifyBtn, m_nameOKNode, m_funAbbrNode, m_abbrTip1, m_abbrTip2, m_modifyAbbrTxt,
                 m_abbrGoldTxt, m_brifGold, m_inputAbbrNode, m_modifyAbbrBtn, m_abbrOKNode, m_funLangNode,
                 m_allianceLangIntr, m_langList, m_funRankNode, m_rankTip, m_oldTitle, m_newTitle, m_rankBtn);
}

ControlHandler AllianceChangeFunCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("clickHandle", &AllianceChangeFunCell::clickHandle)
        .does("onSaveClick", &AllianceChangeFunCell::onSaveClick)
        .does("onEditClick", &AllianceChangeFunCell::onEditClick)
        .does("modifyNameClick", &AllianceChangeFunCell::onNameModifyClick)
        .does("modifyAbbrClick", &AllianceChangeFunCell::onModifyAbbrClick)
        .does("onStrictBtnclick", &AllianceChangeFunCell::onStrictBtnclick)
        .does("modifyRankClick", &AllianceChangeFunCell::modifyRankClick);
}

// Opening and closing

float AllianceChangeFunCell::getHeight() const
{
    return m_bg->getContentSize().height;
}

void AllianceChangeFunCell::setHeight(float phone, float pad)
{
    // The width is fixed for each kind of screen and only the height varies. getHeight reads it
    // back from the same background.
    m_bg->setContentSize(byScreen(Size{604, phone}, Size{1500, pad}));
}

void AllianceChangeFunCell::open()
{
    m_isOpen = true;
    m_arrow->setRotation(90);
    // The usual height, set before the switch because recruitment, language and rank titles may
    // replace it with a greater one.
    setHeight(300, 650);
    switch (m_kind)
    {
    case introduction:
        m_funNode1->setVisible(true);
        break;
    case recruitment:
        openRecruitment();
        break;
    case name:
        openName();
        break;
    case tag:
        openTag();
        break;
    case language:
        m_funLangNode->setVisible(true);
        setHeight(600, 1200);
        break;
    case rankTitles:
        openRankTitles();
        break;
    default:
        break;
    }
}

void AllianceChangeFunCell::reset()
{
    m_arrow->setRotation(0);
    m_isOpen = false;
    setHeight(96, 160);
    for (const Bound<Node>* panel : {&m_funNode1, &m_funNode2, &m_funNameNode, &m_funAbbrNode, &m_funLangNode,
                                     &m_funRankNode, &m_strictNode})
        (*panel)->setVisible(false);

    // A text typed after reopening is then checked anew. m_openChecks is not cleared with it:
    // answers still on their way will count it down themselves.
    m_lastCheck.clear();
    // Setting the boxes to null matters as much as removing them: answers that come later read an
    // empty text from them and leave the marks alone.
    for (CCSafeObject<EditBox>* box : {&m_nameBox, &m_titleBoxes[0], &m_titleBoxes[1], &m_titleBoxes[2],
                                       &m_titleBoxes[3], &m_titleBoxes[4]})
        if (*box)
        {
            (*box)->setEnabled(false);
            (*box)->removeFromParent();
            *box = nullptr;
        }
    for (const Bound<Node>* holder :
         {&m_inputAbbrNode, &m_inputNameNode, &m_castleLevelNode, &m_FightLevelNode})
        (*holder)->removeAllChildren();
    // Both checks work on boxes that have just been removed; opening the row schedules the one it
    // needs again.
    unschedule(&AllianceChangeFunCell::checkAllianceNameAndAbbr);
    unschedule(&AllianceChangeFunCell::checkRankTitle);
}

// Touches

bool AllianceChangeFunCell::isSwitchTouched(Touch* touch) const
{
    return m_kind == recruitment && isTouchInside(m_touchBtnBg, touch);
}

bool AllianceChangeFunCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    constexpr double switchPause = 0.5; // a second tap within it is an accident
    m_isDragging = false;
    // A touch on a part of the row that the list has scrolled out of view doesn't count.
    if (!isTouchInside(m_bg, touch) || !isTouchUnclipped(this, touch))
        return false;
    m_touchStart = touch->getLocation();
    const double now = Clock::running();
    // After a touch at 10.0 seconds, one on the switch at 10.3 is refused and one at 10.6 is
    // taken. The refused touch doesn't restart the pause, and a negative m_lastTouch lets the
    // touch through.
    if (isSwitchTouched(touch) && m_lastTouch >= 0 && now - m_lastTouch < switchPause)
        return false;
    m_lastTouch = now;
    return true;
}

void AllianceChangeFunCell::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float dragDistance = 30;
    // The knob follows only after more than 30 to the side, so a slightly unsteady tap remains a
    // tap.
    if (!m_isOpen || !isSwitchTouched(touch) || movedX(touch) <= dragDistance)
        return;
    moveKnob(touch->getLocation().x - m_touchStart.x);
    m_isDragging = true;
}

void AllianceChangeFunCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float scrollDistance = 30;
    // A finger that went up or down was scrolling the list and must not open or close the row.
    // Dragging the switch is exempt, as the finger may stray while doing so.
    if (movedY(touch) > scrollDistance && !m_isDragging)
        return;
    // An open row closes only by a tap on this part, so that taps on its editors leave it open.
    if (m_isOpen && isTouchInside(m_bg2, touch))
    {
        reset();
        post(positionChange);
        return;
    }
    if (!m_isOpen)
    {
        // What lies under the finger once the list has moved is not meant.
        if (isTouchInside(m_bg, touch))
        {
            open();
            // The listeners learn the kind of the row that was opened; closing posts no kind.
            post(positionChange, m_kind);
        }
        return;
    }
    // It lies between the knob's two ends, 189 and 316 on a phone. A knob dragged to 280 is past
    // 268 and chooses free entry, one left at 250 does not. A tap beside the knob flips the
    // switch: from 189, below the threshold, to free entry, and from 316 back. A tap on the knob
    // itself changes nothing.
    const float threshold = byScreen(268, 637);
    if (m_isDragging)
    {
        moveKnob(touch->getLocation().x - m_touchStart.x);
        recruit(m_touchBtn1->getPositionX() > threshold);
    }
    else if (isSwitchTouched(touch) && !isTouchInside(m_touchBtn1, touch))
        recruit(m_touchBtn1->getPositionX() < threshold);
    m_isDragging = false;
}
