/*
 * Shows one building's texts and list, and a button that demolishes it, moves the city or cancels
 * running work. init looks for a queue on the building and then calls updateInfo, whose rows may
 * choose another queue for types that train, heal or research. m_queueId carries the result:
 * without a queue the button acts on the building, with one it acts on the work. Cancelling takes
 * two confirmations, and the queue is checked again at each step because the work can end while a
 * dialog is open.
 */
#include "view/popup/buildings/FunBuildView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "view/popup/buildings/BuildMoreInfoView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/ListView.h"

namespace
{
// Text ids for one type of queue: the button's caption while it works, the question before
// cancelling, and the hint if the work has ended first.
struct QueueTexts
{
    int queueType;
    const char* caption;
    const char* question;
    const char* finished;
};
constexpr QueueTexts queueTexts[] = {
    {QueueInfo::building, "135000", "135005", "103679"},
    {QueueInfo::valleyBuilding, "135000", "135005", "103679"},
    {QueueInfo::research, "135003", "135008", "102289"},
    {QueueInfo::healing, "135004", "135009", "103677"},
    {QueueInfo::traps, "135001", "135006", "103675"},
    {1, "135001", "135006", "103673"},
    {8, "135001", "135006", "103673"},
    {9, "135001", "135006", "103673"},
    {10, "135001", "135006", "103673"},
};
// Used for types without a row and when there is no queue at all; its type of -1 is never
// compared.
constexpr QueueTexts otherQueue{-1, "135001", "135006", "102290"};

const QueueTexts& textsOf(const QueueInfo* queue)
{
    // A null queue matches no row, so callers need not check for one.
    for (const QueueTexts& texts : queueTexts)
        if (queue && texts.queueType == queue->type)
            return texts;
    return otherQueue;
}

/** Whether something is made that was not there before: a building, or traps. */
bool isConstruction(const QueueInfo* queue, const FunBuildInfo& building)
{
    const int type = queue ? queue->type : -1;
    // For a building queue the state decides, so an upgrade does not count. For other queues only
    // the trap workshop counts, unless the work is research or healing.
    if (queue && queue->worksOnBuilding())
        return building.state == FunBuildInfo::constructing;
    return building.type == FunBuildController::trapWorkshop && type != QueueInfo::research &&
           type != QueueInfo::healing;
}
} // namespace

FunBuildView::FunBuildView() = default;
FunBuildView::~FunBuildView() = default;

FunBuildView* FunBuildView::create(int buildKey)
{
    return createWith<FunBuildView>(&FunBuildView::init, buildKey);
}

bool FunBuildView::init(int buildKey)
{
    ArcPopupBaseView::init(getArcType());
    setIsHDPanel(true);
    // Must precede the search below, which changes it only when a queue is found. takeQueueOf
    // relies on this value to know that no queue is set.
    m_queueId = QueueController::noQueue;
    m_buildKey = buildKey;
    setContentSize(Director::shared()->getWinSize());
    CCBLoadFile("ResBuildView02", this, this);
    m_upBtnMsgLabel->setString(localText("102105"));
    m_btnMsgLabel->setString(localText("102121"));
    m_scrollView = scrollIn(m_infoList);
    // Queues on a building are keyed by its build key as text. A result of 0 or less means that
    // none was found.
    if (const int qid = QueueController::getInstance()->getQueueQidByKey(std::to_string(buildKey)); qid > 0)
        m_queueId = qid;
    updateInfo();

    std::vector<Node*> colored;
    CCCommonUtils::getRGBAProtocols(m_mainNode, colored);
    for (Node* node : colored)
        node->runAction(FadeIn::create(0.5f));
    return true;
}

// Bindings

bool FunBuildView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_mainNode, m_instantBtn, m_upBtn, m_infoList, m_btnNode, m_btnMsgLabel, m_upBtnMsgLabel,
                 m_buildBG, m_moreNode, m_destroyNode, m_lvLabel, m_nameLabel, m_nextLabel, m_nextLvLabel,
                 m_nextMsgLabel, m_titleNode, m_contentNode);
}

ControlHandler FunBuildView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onMoreClick", &FunBuildView::onMoreClick)
        .does("onDestroyClick", &FunBuildView::onDestroyClick);
}

// Data

FunBuildInfo FunBuildView::findBuilding() const
{
    return FunBuildController::getInstance()->getFunbuildById(m_buildKey);
}

// Resets the row cursor, lets addRows move it, and then reads it as the height of the content. The
// building is a copy taken once, so texts, rows and button show the same state.
void FunBuildView::updateInfo()
{
    const FunBuildInfo building = findBuilding();
    showTexts(building);
    m_rowX = byScreen(30, 60);
    m_rowY = byScreen(30, 0);
    m_rowStep = byScreen(60, 87);
    addRows(building);
    showFromTop(m_scrollView, m_rowY);
    // A list that fits entirely has nothing to scroll.
    if (m_rowY <= m_infoList->getContentSize().height)
        m_scrollView->setTouchEnabled(false);
    // Comes after addRows, which may have set m_queueId; earlier, the button could miss that
    // queue.
    showButton(building);
}

void FunBuildView::showTexts(const FunBuildInfo& building)
{
    const std::string name = localText(building.name);
    m_nameLabel->setString(name);
    // This one type shows its name without a level.
    m_lvLabel->setString(
        building.type == FunBuildController::hallOfSpirits ? name : levelOf(building) + "  " + name);
    m_nextLvLabel->setString("");
    m_nextLabel->setString("");
    m_nextMsgLabel->setString(localText(building.description));
    // The height is measured after the text is set, and a description too tall for its space gets
    // a smaller font.
    if (m_nextMsgLabel->getShownSize().height > byScreen(345, 390))
        m_nextMsgLabel->setFontSize(byScreen(16, 30));
}

std::string FunBuildView::levelOf(const FunBuildInfo& building) const
{
    // At the highest level a fixed text replaces the number.
    return building.level >= GlobalData::shared()->maxBuildingLevel
               ? localText("102183")
               : localText("102272", {std::to_string(building.level)});
}

void FunBuildView::showButton(const FunBuildInfo& building)
{
    if (m_queueId == QueueController::noQueue)
        return showIdleButton();
    const QueueInfo* queue = QueueController::getQueue(m_queueId);
    // The queue may be null here; both helpers accept that, and the caption is then the general
    // one.
    m_btnMsgLabel->setString(localText(isConstruction(queue, building) ? "135002" : textsOf(queue).caption));
    if (queue && queue->worksOnBuilding())
        fitLabelWidth(m_btnMsgLabel, byScreen(300, 425));
}

void FunBuildView::hideButton()
{
    m_destroyNode->setVisible(false);
    m_instantBtn->setEnabled(false);
    // Moves the other button to the middle position, x = 0, once this one is gone.
    m_moreNode->setPositionX(0);
}

// Handlers

void FunBuildView::onMoreClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(BuildMoreInfoView::create(m_buildKey, false, -1));
}

// Null when there is no queue or its end time has passed. An id in m_queueId alone therefore does
// not prove that work is still going on.
const QueueInfo* FunBuildView::runningQueue() const
{
    const QueueInfo* queue = QueueController::getQueue(m_queueId);
    return queue && queue->updateTime > worldTime() ? queue : nullptr;
}

void FunBuildView::onDestroyClick(RefObject* /*sender*/, unsigned /*event*/)
{
    const FunBuildInfo building = findBuilding();
    if (m_queueId == QueueController::noQueue)
    {
        // An idle main city is moved, not demolished. The popups close first, this view among
        // them, so nothing after that touches its members.
        if (building.state == FunBuildInfo::idle && building.type == FunBuildController::mainCity)
        {
            PopupViewController::getInstance()->removeAllPopupView();
            FunBuildController::getInstance()->OpenMoveBuild();
        }
        else
            YesNoDialog::show(localText("102182"), VoidCallback::create(this, &FunBuildView::onYesDestroy));
        return;
    }
    const QueueInfo* queue = runningQueue();
    // The work may have ended since the button was drawn; the player then gets a hint, not a
    // question.
    if (!queue)
        return onResetDesBtn();
    YesNoDialog::show(localText(isConstruction(queue, building) ? "135007" : textsOf(queue).question),
                      VoidCallback::create(this, &FunBuildView::onFirstCancelQueue));
}

bool FunBuildView::startDestroy()
{
    return FunBuildController::getInstance()->startDestroyBuild(m_buildKey);
}

void FunBuildView::onYesDestroy()
{
    // The popups stay open if the controller does not start the demolition.
    if (startDestroy())
        PopupViewController::getInstance()->removeAllPopupView();
}

void FunBuildView::onFirstCancelQueue()
{
    // Time has passed in the first dialog, so the queue is looked up afresh before the second
    // question.
    if (!runningQueue())
        return onResetDesBtn();
    YesNoDialog::show(localText("102195"), VoidCallback::create(this, &FunBuildView::onLastCancelQueue));
}

void FunBuildView::onLastCancelQueue()
{
    // The last check before the request: work that ended during the second dialog is not
    // cancelled.
    if (!runningQueue())
        return onResetDesBtn();
    QueueController::getInstance()->startCancelQueue(m_queueId);
    closeSelf();
}

/** The work has ended before it was cancelled. */
void FunBuildView::onResetDesBtn()
{
    // The hint needs the old queue's type, so it must come before m_queueId is cleared.
    hint(textsOf(QueueController::getQueue(m_queueId)).finished);
    // From now on a click is about the building itself and no longer about the queue.
    m_queueId = QueueController::noQueue;
    const FunBuildInfo building = findBuilding();
    // With a num of 1 or less the button disappears. With more it stays, but it is disabled unless
    // the building is idle.
    if (building.num <= 1)
        hideButton();
    else if (building.state != FunBuildInfo::idle)
        m_instantBtn->setEnabled(false);
    m_btnMsgLabel->setString(localText("102121"));
}
