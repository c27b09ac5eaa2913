/*
 * Shows three rings of the alliance's progress and a list of sections that open and close, with a
 * button by which a leader reminds the members. init loads the layout first, then builds the rings
 * and the table; after that, notices drive the changes. A tap on a section arrives as a notice,
 * flips that section's flag in m_isExpanded and reloads the table, which takes both its cells and
 * their heights from these flags. Whether today's reminder is out is shared with the section
 * through static methods of AllianceSignItemCell02.
 */
#include "view/popup/alliance/AllianceSignView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/ProgressTimer.h"
#include "engine/draw/Sprite.h"
#include "engine/text/SystemLabel.h"
#include "model/AllianceInfo.h"
#include "view/popup/alliance/AllianceSignDetailed.h"
#include "view/popup/alliance/AllianceSignItemCell02.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
// The rings, by tag and from the lowest to the highest
constexpr int blue = 100;
constexpr int yellow = 101;
constexpr int red = 102;
} // namespace

AllianceSignView* AllianceSignView::create(int initialSection)
{
    return createWith<AllianceSignView>(&AllianceSignView::init, initialSection);
}

bool AllianceSignView::init(int initialSection)
{
    PopupBaseView::init();
    useSheets(this, {1004, 7, 305, 11, 502, 506});
    setTitleName(localText("5000105"));
    setContentSize(Director::shared()->getWinSize());
    // Loading the layout fills the bound members through onAssignCCBMemberVariable. The lines
    // below use those members, so they cannot move above this one.
    CCBLoadFile("AlliancePayView", this, this);
    changeBGHeight(m_background);
    showReminderButton();

    m_label1->setString(localText("5000104"));
    for (const auto& [label, text] :
         {std::pair{&m_label2, "5000101"}, {&m_label3, "5000102"}, {&m_label4, "5000103"}})
    {
        (*label)->setFontSize(12);
        (*label)->setString(localText(text));
    }
    m_label5->setString(localText("5000109"));
    m_label5->setVisible(false);

    addProgressBars();
    initTableView(initialSection);
    observeOnStage(this, AllianceSignCell::tapped, &AllianceSignView::updateInfo);
    observeOnStage(this, "activity_day_refresh_data", &AllianceSignView::updateData2);
    observeOnStage(this, AllianceManager::dailyProgress, &AllianceSignView::updateAllianceActProgress);
    return true;
}

bool AllianceSignView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_background, m_label1, m_label2, m_label3, m_label4, m_label5, m_ProgressBarNode,
                 m_btnSendMailUnSign, m_funNode);
}

ControlHandler AllianceSignView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    // These strings are matched with the names that the layout asks for, so they have to agree
    // with it letter by letter, odd spelling included.
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onCliclTitleBtn", &AllianceSignView::onProgressClick)
        .does("onClickRemind", &AllianceSignView::onClickRemind);
}

void AllianceSignView::onEnter()
{
    // The counts are read again at each entry, as they may have changed since init filled the
    // rings.
    PopupBaseView::onEnter();
    updateAllianceActProgress(nullptr);
}

/** As wide as its text, to the left. It tells a leader whether he can still remind the members today. */
void AllianceSignView::showReminderButton()
{
    const std::string title = localText("77000017");
    CCCommonUtils::setButtonTitle(m_btnSendMailUnSign, title);
    const float textWidth = SystemLabel::measure(title, "", 20).width;
    // The shift needs the width from the layout, so the size is read before the resize. A button
    // 200 wide with a text of 100 moves by 50 and becomes 130 wide.
    const Size size = m_btnSendMailUnSign->getContentSize();
    m_btnSendMailUnSign->moveBy((size.width - textWidth) / 2, 0);
    m_btnSendMailUnSign->setPreferredSize({textWidth + 30, size.height});

    const bool isLeader = AllianceSignItemCell02::isLeader();
    m_btnSendMailUnSign->setVisible(isLeader);
    m_btnSendMailUnSign->setEnabled(isLeader && !AllianceSignItemCell02::wasReminderSentToday());
}

void AllianceSignView::onClickRemind(RefObject* /*sender*/, unsigned /*event*/)
{
    if (AllianceSignItemCell02::wasReminderSentToday()) // from the section meanwhile
        return m_btnSendMailUnSign->setEnabled(false);
    // The day is noted only in reminded, when the reply comes; until then the button stays
    // enabled.
    request(this, AllianceSignItemCell02::createReminder()).then(&AllianceSignView::reminded);
}

void AllianceSignView::reminded(RefObject* /*result*/)
{
    // Noted before the reload, so that the cells built by it can already see that today's reminder
    // is out.
    AllianceSignItemCell02::noteReminder();
    m_btnSendMailUnSign->setEnabled(false);
    m_table->reloadInPlace(); // the section has such a button too
}

// The rings

void AllianceSignView::addProgressBars()
{
    for (const auto& [ring, frame] : {std::pair{blue, "AlliancePay_progress_blue.png"},
                                      {yellow, "AlliancePay_progress_yellow.png"},
                                      {red, "AlliancePay_progress_red.png"}})
    {
        ProgressTimer* timer = ProgressTimer::create(CCLoadSprite::createSprite(frame));
        timer->setType(ProgressTimer::Type::radial);
        // The ring's number is both its z-order and its tag: red lies over yellow and yellow over
        // blue, and setProgress finds the timer again by the tag.
        m_ProgressBarNode->addChild(timer, ring, ring);
    }
    updateAllianceActProgress(nullptr);
}

// Whole per cent, rounded down and held at 100: 7 of 30 gives 23, and 45 of 30 gives 100. A value
// of 0 empties the ring whatever the goal, while a positive value with a goal of 0 fills it.
void AllianceSignView::setProgress(int ring, float value, int maximum)
{
    auto* timer = dynamic_cast<ProgressTimer*>(m_ProgressBarNode->getChildByTag(ring));
    if (!timer)
        return;
    const float full = 100;
    const float share = maximum > 0 ? value / static_cast<float>(maximum) * 100 : full;
    timer->setPercentage(value > 0 ? std::floor(std::min(share, full)) : 0);
}

void AllianceSignView::updateAllianceActProgress(RefObject* /*object*/)
{
    const AllianceInfo& alliance = AllianceInfo::own();
    // The first two goals are raised to at least 1. The sign-in goal goes in as it is, since
    // setProgress copes with 0. In an alliance without members the sign-ins are ignored and the
    // red ring stays empty.
    setProgress(blue, static_cast<float>(alliance.allianceContributionNum), std::max(alliance.green, 1));
    setProgress(yellow, static_cast<float>(alliance.allianceActiveGroupMissionNum),
                std::max(alliance.yellow, 1));
    setProgress(red, alliance.curMember > 0 ? static_cast<float>(alliance.signcount) : 0,
                AllianceSignDetailed::getSignInGoal());
}

void AllianceSignView::onProgressClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(AllianceSignDetailed::create());
}

// The sections

void AllianceSignView::initTableView(int initialSection)
{
    const Size room(m_funNode->getContentSize().width, getBGHeight() - 75);
    m_funNode->setContentSize(room);
    // A holder that hangs ends with the window, or the last rewards would be out of reach.
    const float below = std::max(0.f, -m_funNode->convertToWorldSpace({}).y);
    // An origin at -40 in the window takes 40 off the height; one at 0 or above takes nothing.
    m_funNode->growBy(0, -below);
    // The cell function reads m_table when it is called, so the assignment has to be done before a
    // cell is built. That is one reason why reloadData comes last.
    m_table = ListView::in(
        m_funNode, {640, AllianceSignCell::headerHeight}, [this] { return m_isExpanded.size(); },
        [this](int i) { return m_table->cell<AllianceSignCell>(i, bool(m_isExpanded[i])); });
    m_table->setCellSizes(
        [this](int i)
        {
            return Size(640, AllianceSignCell::headerHeight +
                                 (m_isExpanded[i] ? AllianceSignCell::contentHeight : 0));
        });
    m_table->setTouchPriority(1);
    // Set before the first reload, so that the section is open from the start. An index out of
    // range, such as -1, leaves all sections closed.
    if (initialSection >= 0 && initialSection < AllianceSignCell::sectionCount)
        m_isExpanded[initialSection] = true;
    m_table->reloadData();
}

// Each flag flips by itself, so several sections can be open at once. An object that is null or of
// another type is ignored.
void AllianceSignView::updateInfo(RefObject* cell)
{
    if (const auto* tapped = dynamic_cast<AllianceSignCell*>(cell))
    {
        bool& isExpanded = m_isExpanded[tapped->getIndex()];
        isExpanded = !isExpanded;
        m_table->reloadInPlace();
    }
}

void AllianceSignView::updateData2(RefObject* /*object*/)
{
    // m_isExpanded is left alone, so the open sections stay open.
    m_table->reloadData();
}

Node* AllianceSignView::getGuideNode(const std::string& name)
{
    // Only "att" leads to a node, and only while the first row is shown; otherwise the result is
    // null.
    auto* cell = name == "att" ? dynamic_cast<AllianceSignCell*>(m_table->shownCell(0)) : nullptr;
    if (!cell)
        return nullptr;
    // The row is set as open because the node is looked for inside its panel, which a closed
    // section may not have. m_isExpanded is not changed by this.
    cell->setData(AllianceSignCell::signIn, true);
    auto* content =
        dynamic_cast<AllianceSignItemCell02*>(cell->getPanelChildByTag(AllianceSignCell::signInTag));
    return content ? content->getGuideNodeByBtn() : nullptr;
}
