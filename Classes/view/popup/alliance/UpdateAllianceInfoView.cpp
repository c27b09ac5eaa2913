/*
 * Shows the alliance settings that the player's rank may change, as a column of rows that unfold.
 * The rows come from a fixed table, filtered by right, and are placed by one layout method. That
 * method runs at creation and again whenever a row posts a change of position with its kind; it
 * closes the other rows, resizes the scrolled content and sets how far it is scrolled.
 */
#include "view/popup/alliance/UpdateAllianceInfoView.h"

#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/ScalarIn.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/NineSprite.h"
#include "model/AllianceInfo.h"
#include "view/popup/alliance/AllianceChangeFunCell.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"

#include <cmath>

namespace
{
using Row = AllianceChangeFunCell;

// Gives the order from top to bottom, and the right without which a row is not created.
constexpr struct
{
    Row::Kind kind;
    RankType right;
    const char* titleId;
} rows[] = {
    {Row::introduction, RankType::editSlogan, "115046"},
    {Row::recruitment, RankType::changeRecruitment, "115047"},
    {Row::name, RankType::rename, "115048"},
    {Row::tag, RankType::changeTag, "115058"},
    {Row::language, RankType::changeLanguage, "115231"},
    {Row::rankTitles, RankType::nameRanks, "115119"},
};

/** What the open row needs below the closed ones. */
int spaceFor(int openedKind)
{
    switch (openedKind)
    {
    case Row::language:
        return 500;
    case Row::rankTitles:
        return 600;
    case Row::resized:
        return 380;
    case UpdateAllianceInfoView::noRow:
        return 0;
    default:
        return 200;
    }
}
} // namespace

UpdateAllianceInfoView* UpdateAllianceInfoView::create(int openKind)
{
    return createWith<UpdateAllianceInfoView>(&UpdateAllianceInfoView::init, openKind);
}

UpdateAllianceInfoView::~UpdateAllianceInfoView() = default;

bool UpdateAllianceInfoView::init(int openKind)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadLayout(this, "UpdateAllianceInfoView");
    setTitleName(localText("115032"));
    float extra = stretchBG(m_background.operator->());
    if (isHD())
        extra = std::trunc(getExtendHeight());
    growDownward(m_funNode, extra);

    m_list = scrollIn(m_funNode);
    addRows();
    layOut(noRow);
    // A kind without a row, such as noRow or one the rank may not change, leaves all rows closed.
    // The layout is called directly because the observer is registered only afterwards.
    for (AllianceChangeFunCell* row : m_rows)
        if (row->getKind() == openKind)
        {
            row->open();
            layOut(openKind);
        }
    observeOnStage(this, Row::positionChange, &UpdateAllianceInfoView::updatePosition);
    return true;
}

void UpdateAllianceInfoView::addRows()
{
    AllianceInfo& alliance = AllianceInfo::own();
    for (const auto& [kind, right, titleId] : rows)
        if (AllianceManager::getInstance()->checkRight(right, alliance.rank))
        {
            m_rows.emplace_back(AllianceChangeFunCell::create(localText(titleId), &alliance, kind));
            m_list->addChild(m_rows.back());
        }
}

bool UpdateAllianceInfoView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_funNode, m_background);
}

void UpdateAllianceInfoView::updatePosition(RefObject* value)
{
    // A notice without a number counts as noRow, which closes all rows.
    layOut(numberIn(value, noRow));
}

void UpdateAllianceInfoView::layOut(int openedKind)
{
    constexpr int rowHeight = 110;
    constexpr int gap = 12;
    const int count = static_cast<int>(m_rows.size());
    const int height = spaceFor(openedKind) + rowHeight * count;
    int y = height;
    for (AllianceChangeFunCell* row : m_rows)
    {
        row->setPosition(0, static_cast<float>(y));
        // Stands before getHeight, so that a closed row is measured at its closed height. For
        // resized, no row is reset, and the open one stays open.
        if (openedKind != row->getKind() && openedKind != Row::resized)
            row->reset();
        y = static_cast<int>(static_cast<float>(y) - row->getHeight() - gap);
    }
    m_list->setContentSize({m_funNode->getContentSize().width, static_cast<float>(height)});

    // The last two rows are brought to the top: they fill the view, and it scrolls no more.
    int scrolled = 0;
    // With six rows, the height is 500 + 660 = 1160, and the content is scrolled by 4 * 110 - 110
    // = 330.
    if (openedKind == Row::language)
        scrolled = (count - 2) * rowHeight - rowHeight;
    else if (openedKind == Row::rankTitles)
        scrolled = 520;
    // With nothing scrolled, this puts the content's top edge at the view's top; a scrolled
    // distance lifts it above by that much.
    m_list->setContentOffset({0, m_funNode->getContentSize().height - static_cast<float>(height - scrolled)});
    // Relies on the order of the kinds: language and those after it stop scrolling, while noRow,
    // being -1, allows it.
    m_list->setTouchEnabled(openedKind < Row::language);
}
