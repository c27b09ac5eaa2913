/*
 * Lets the player write one answer in a field that grows with its lines. The popup takes every
 * touch and decides at its end whether to close or to bring back the keyboard. Nothing is handed
 * back directly: on leaving the stage it posts the changed answer and then its closing, both with
 * the question's number.
 */
#include "view/popup/TestFeedBack/TestEditView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/InputFieldMultiLine.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "controller/LocalController.h"
#include "controller/TestFeedBackController.h"
#include "engine/base/ValueDict.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "view/shapes/OnStage.h"

TestEditView* TestEditView::create(int index, const std::string& answer)
{
    return createWith<TestEditView>(&TestEditView::init, index, answer);
}

bool TestEditView::init(int index, const std::string& answer)
{
    PopupBaseView::init();
    loadLayout(this, "TestEditView", Director::shared()->getWinSize());
    CCCommonUtils::setButtonTitle(m_okBtn, localText("101274"));
    m_index = index;
    m_originalText = answer;
    // Needs the layout's `m_infoNode` and the answer stored above.
    addField();
    observeOnStage(this, InputFieldMultiLine::lineAdded, &TestEditView::onAddlineEvent, Missed::forget);
    touchesOnStage(this, 1, Swallow::yes);
    return true;
}

void TestEditView::addField()
{
    m_inputField = InputFieldMultiLine::create({490, 40}, "UI_chat_text.png", 20);
    m_inputField->setMaxChars(500);
    m_inputField->setShowLineNum(12);
    m_inputField->setLineNumber(2);
    m_inputField->setFontColor({0, 0, 0});
    m_inputField->setSwallowsTouches(true);
    m_inputField->setMoveFlag(true);
    m_inputField->setTouchPriority(0);
    // The old answer is also the placeholder, so a field that is emptied shows what will be kept.
    m_inputField->setPlaceHolder(m_originalText.empty() ? localText("105039") : m_originalText);
    m_infoNode->addChild(m_inputField);
    if (!m_originalText.empty())
        m_inputField->setText(m_originalText);
}

bool TestEditView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_infoNode, m_touchNode, m_okBtn, m_bg);
}

/** The field grows about its middle, and covers its ground when it is higher than that. */
void TestEditView::onAddlineEvent(RefObject* change)
{
    const int added = numberIn(change);
    m_infoNode->growBy(0, static_cast<float>(added));
    const bool isHigher = m_infoNode->getContentSize().height > m_bg->getContentSize().height;
    // Whole points: 25 more give 12. With 30 more, the node moves down 15 while it is no higher
    // than the ground, and up 15 once it is.
    const auto half = static_cast<float>(added / 2);
    m_infoNode->moveBy(0, isHigher ? half : -half);
    m_bg->setVisible(!isHigher);
}

bool TestEditView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return true;
}

void TestEditView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A tap outside the touch area closes, but a drag of 10 or more from there does not. Letting
    // go on the button closes however far the finger moved.
    if ((!isTouchInside(m_touchNode, touch) && movedDistance(touch) < 10) || isTouchInside(m_okBtn, touch))
    {
        closeSelf();
    }
    else if (isTouchInside(m_bg, touch))
    {
        m_inputField->closeIME();
        m_inputField->openIME();
    }
}

/** An answer that was emptied stays as it was. */
void TestEditView::onExit()
{
    const std::string text = m_inputField->getText();
    // An index of -1 stands for no question, so no answer is sent for it.
    if (text != m_originalText && m_index != -1)
    {
        ValueDict* change = ValueDict::create();
        change->set("index", CC_ITOA(m_index));
        // If "yes" was emptied, the notice still goes out, with "yes" in it.
        change->set("suggestion", text.empty() ? m_originalText : text);
        post(TestFeedBackController::dataChanged, change);
    }
    // Posted last and in every case: the row takes the new answer first and then loses its
    // highlight.
    post(closed, m_index);
    PopupBaseView::onExit();
}
