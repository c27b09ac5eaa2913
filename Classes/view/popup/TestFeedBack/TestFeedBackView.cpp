/*
 * Shows the survey: a list of questions above which the player gives a server number and a name.
 * Tapping a row opens `TestEditView`, and the row learns of the new answer and of the editor's
 * closing through notices that carry its index. The view in turn posts `edited` to stop the rows
 * from opening while a field has the keyboard. The fields write to the shared controller as
 * editing returns, and the button sends from there. If the survey has not arrived yet, the list
 * and fields wait for the controller's notice.
 */
#include "view/popup/TestFeedBack/TestFeedBackView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "controller/LocalController.h"
#include "controller/TestFeedBackController.h"
#include "engine/base/ValueDict.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/text/SystemLabel.h"
#include "view/popup/TestFeedBack/TestEditView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
constexpr float rowWidth = 580;
constexpr Color3B black{0, 0, 0};
constexpr Color3B grey{130, 130, 130};

TestFeedBackController* survey()
{
    return TestFeedBackController::shared();
}

/** A question may run over several lines. */
float heightOf(const std::string& text)
{
    // Empty text is measured as one line, so its row does not collapse.
    const bool isEmpty = text.empty() || text == "\n";
    return SystemLabel::create(isEmpty ? "sample" : text, "Helvetica", 24, Size(rowWidth, 0))
        ->getContentSize()
        .height;
}

void setColour(EditBox* box, const Color3B& colour)
{
    box->setFontColor(colour);
    box->setPlaceholderFontColor(colour);
}
} // namespace

// A question

TestFeedBackCell* TestFeedBackCell::create(ValueDict* item, Node* list)
{
    return createWith<TestFeedBackCell>(&TestFeedBackCell::init, item, list);
}

bool TestFeedBackCell::init(ValueDict* item, Node* list)
{
    CCBLoadFile("TestFeedBackCell", this, this);
    // Needs the nodes that the layout has just bound.
    setData(item, list);
    observeOnStage(this, edited, &TestFeedBackCell::notifyBack, Missed::forget);
    observeOnStage(this, TestFeedBackController::dataChanged, &TestFeedBackCell::dataChange, Missed::forget);
    observeOnStage(this, TestEditView::closed, &TestFeedBackCell::dataChangeBG, Missed::forget);
    // Touches are not swallowed, which leaves a drag over a row to the list as well.
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

void TestFeedBackCell::setData(ValueDict* item, Node* list)
{
    // Kept to tell whether a touch is within the visible part of the list.
    m_clipNode = list;
    m_index = item->getInt("index");
    m_suggestion = item->getText("suggestion");
    m_infoTTF1->setString(item->getText("content"));
    showAnswered();
    // Text 28 high gives a row of 98 with the text at y 88. The list reserves the text's height
    // plus 80, here 108, which leaves 10 between rows; change the two together.
    const float height = m_infoTTF1->getShownSize().height + 70;
    m_infoTTF1->setPositionY(height - 10);
    setContentSize({m_touchNode->getContentSize().width, height});
    // Both follow the row's own size, which must be set first.
    m_touchNode->setContentSize(getContentSize());
    m_sprBG->setPreferredSize(getContentSize());
}

void TestFeedBackCell::showAnswered()
{
    m_infoTTF2->setString(localText(m_suggestion.empty() ? "135601" : "135600"));
    m_infoTTF2->setColor(m_suggestion.empty() ? Color3B{0, 36, 217} : Color3B{163, 34, 3});
}

bool TestFeedBackCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_infoTTF1, m_infoTTF2, m_touchNode, m_sprBG);
}

void TestFeedBackCell::isEdit(bool isEdited)
{
    m_sprBG->setSpriteFrame(CCLoadSprite::loadResource(isEdited ? "Mail_frame10.png" : "Mail_frame009.png"));
    // Set again after the frame, so that the new picture fills the row.
    m_sprBG->setPreferredSize(getContentSize());
}

void TestFeedBackCell::notifyBack(RefObject* canTouch)
{
    // "1" lets the row be tapped; another number blocks it.
    m_canTouch = numberIn(canTouch) == 1;
}

void TestFeedBackCell::dataChange(RefObject* change)
{
    const ValueDict* answer = CCCommonUtils::castDict(change);
    // Every row on stage hears the notice, and the one with this index takes it.
    if (answer->getInt("index") != m_index)
        return;
    m_suggestion = answer->getText("suggestion");
    showAnswered();
}

void TestFeedBackCell::dataChangeBG(RefObject* index)
{
    if (numberIn(index) == m_index)
        isEdit(false);
}

bool TestFeedBackCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // A row scrolled out of the list's area still gets touches, so being inside the row is not
    // enough.
    return m_canTouch && isTouchInside(m_clipNode, touch) && isTouchInside(m_touchNode, touch);
}

void TestFeedBackCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A longer movement is a scroll, not a tap.
    if (movedDistance(touch) > 10)
        return;
    // The highlight stays until the editor posts `closed` with this index.
    isEdit(true);
    openPopup(TestEditView::create(m_index, m_suggestion));
}

// The survey

TestFeedBackView* TestFeedBackView::create()
{
    return createWith<TestFeedBackView>(&TestFeedBackView::init);
}

bool TestFeedBackView::init()
{
    PopupBaseView::init();
    useSheets(this, {306});
    loadLayout(this, "TestFeedBackView-1");
    // Comes before `initData`, which compares the list's rows with the final height of
    // `m_listNode`.
    fitWindow();
    m_titleTTF->setString(localText("105202"));
    m_infoTTF->setString(localText("135602"));
    CCCommonUtils::setButtonTitle(m_okBtn, localText("101274"));
    m_serverLabel->setString(localText("105047"));
    m_rawLabel->setString(localText("105046"));
    // The wider label decides for both: widths of 80 and 96 with the text at x 30 put the labels
    // at 126 and, after the 10 below, the fields at 136.
    m_fieldX = std::trunc(std::max(m_serverLabel->getShownSize().width, m_rawLabel->getShownSize().width) +
                          m_infoTTF->getPositionX());
    m_serverLabel->setPositionX(m_fieldX);
    m_rawLabel->setPositionX(m_fieldX);
    m_fieldX += 10;
    touchesOnStage(this, 1, Swallow::no);
    if (survey()->getHasInit())
    {
        initData(nullptr);
        return true;
    }
    m_waitInterface.showOn(m_viewNode);
    // Observed only when the survey is still on its way; otherwise it was filled in above.
    observeOnStage(this, TestFeedBackController::open, &TestFeedBackView::initData);
    return true;
}

void TestFeedBackView::fitWindow()
{
    // A window 1280 high adds 144: the lower parts move down 144, the list grows by as much, and
    // the view node goes up 72.
    const float added = std::trunc(getExtendHeight());
    m_bg1->setPreferredSize({Director::shared()->getWinSize().width, getBGHeight() + 20});
    m_bg1->moveBy(0, 20);
    m_bg2->moveBy(0, -added);
    m_viewNode->moveBy(0, std::trunc(added / 2));
    growDownward(m_listNode, added);
    m_bottomNode->moveBy(0, -added);
}

void TestFeedBackView::initData(RefObject* /*object*/)
{
    // The notice may come more than once, but the list and fields are built once.
    if (m_tabView)
        return;
    m_waitInterface.remove();
    // Held as a member because the list's functions below read it by index long after this
    // returns.
    m_suggestArr = survey()->getSuggestArr();
    m_serverEditBox = addBox(m_serverNode, 10, survey()->getServerId());
    m_serverEditBox->setInputMode(EditBox::modeDigits);
    m_nameEditBox =
        addBox(m_rawNode, 20, survey()->getName().empty() ? localText("105205") : survey()->getName());

    const auto item = [this](int i) { return static_cast<ValueDict*>(m_suggestArr->get(i)); };
    m_tabView = ListView::in(
        m_listNode, {rowWidth, 120}, [this] { return m_suggestArr->count(); },
        [this, item](int i) { return m_tabView->cell<TestFeedBackCell>(item(i), m_listNode.getObject()); });
    // Told before `reloadData`, and measured from the text alone, so that a row's height does not
    // depend on its cell.
    m_tabView->setCellSizes([item](int i)
                            { return Size(rowWidth, heightOf(item(i)->getText("content")) + 80); });
    m_tabView->setTouchPriority(1);
    m_tabView->reloadData();
    // Asked after the reload, when the content has its height. Rows that all fit do not scroll.
    m_tabView->setTouchEnabled(m_tabView->getContentSize().height > m_listNode->getContentSize().height);
}

EditBox* TestFeedBackView::addBox(Node* holder, int letters, const std::string& placeholder)
{
    EditBox* box = EditBox::create({320, 50}, CCLoadSprite::createScale9Sprite("hospital_text_bg.png"));
    box->setFont("Helvetica", 24);
    box->setPlaceholderFont("Helvetica", 24);
    setColour(box, survey()->getName().empty() ? grey : black);
    // The kept value is shown as a placeholder, not as text, so `getText` stays empty until
    // something is typed.
    box->setPlaceHolder(placeholder);
    // Half of the box's size, so its lower left corner lies at the holder's origin.
    box->setPosition(160, 25);
    box->setInputFlag(EditBox::flagSentenceCapitals);
    box->setReturnType(EditBox::returnDone);
    box->setMaxLength(letters);
    box->setDelegate(this);
    box->setTouchPriority(1);
    holder->addChild(box);
    holder->setPositionX(m_fieldX);
    return box;
}

bool TestFeedBackView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_viewNode, m_listNode, m_bottomNode, m_serverNode, m_rawNode, m_serverLabel, m_rawLabel,
                 m_titleTTF, m_infoTTF, m_bg1, m_bg2, m_okBtn);
}

ControlHandler TestFeedBackView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onOkClick", &TestFeedBackView::onOkClick)
        .does("onCloseBtnClick", &TestFeedBackView::onCloseBtnClick);
}

bool TestFeedBackView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return true;
}

// The fields

void TestFeedBackView::editBoxEditingDidBegin(EditBox* box)
{
    setColour(box, black);
    // Rows ignore taps from now until `onGameTick` posts "1".
    post(TestFeedBackCell::edited, "0");
}

/** The tap that closed the keyboard opens no question. */
void TestFeedBackView::editBoxEditingDidEnd(EditBox* /*box*/)
{
    scheduleOnce(&TestFeedBackView::onGameTick, 0.5f);
}

void TestFeedBackView::onGameTick(float /*seconds*/)
{
    post(TestFeedBackCell::edited, "1");
}

void TestFeedBackView::editBoxReturn(EditBox* box)
{
    const bool isServer = box == m_serverEditBox;
    const std::string typed = box->getText();
    const std::string kept = isServer ? survey()->getServerId() : survey()->getName();
    // With "12" kept, an empty entry changes nothing and "12" comes back into the box; typing "7"
    // replaces it in the controller. Grey remains for a field with neither.
    if (typed.empty() && kept.empty())
        box->setFontColor(grey);
    else if (!typed.empty())
        isServer ? survey()->setServerId(typed) : survey()->setName(typed);
    box->setText(typed.empty() ? kept : typed);
}

void TestFeedBackView::onOkClick(RefObject* /*sender*/, unsigned /*event*/)
{
    const std::string server = survey()->getServerId();
    // Checks what the controller holds, not the boxes, and a server of "0" counts as none. The
    // window then stays open for the player to complete it.
    if (server.empty() || server == "0" || survey()->getName().empty())
    {
        CCCommonUtils::flyHint("", "", "请输入服务器号和名字");
        return;
    }
    survey()->sendCmd();
    closeSelf();
}

void TestFeedBackView::onCloseBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}
