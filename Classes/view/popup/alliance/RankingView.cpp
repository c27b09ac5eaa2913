/*
 * Gives ranking popups their common frame and their rows the common behaviour. A derived view
 * passes its Kind to initRanking, which loads the layout and binds the nodes; addTable can only
 * come after that, as it puts the list into one of them. getRankData sends the request that the
 * Kind makes. A row loads its own layout through initRow, shows its rank with showPlace and turns
 * a touch on its ground into a call of tapped.
 */
#include "view/popup/alliance/RankingView.h"

#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "engine/control/HitTest.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Alignment.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

std::string RankingCategory::nameOf(int category)
{
    struct Name
    {
        int category;
        std::vector<const char*> words;
    };
    static const Name names[] = {
        {1, {"108101", "108103"}},       {2, {"108101", "108108"}},
        {3, {"108101", "108110"}},       {4, {"108101", "108112"}},
        {dragons, {"108113", "108103"}}, {firstOfAlliances, {"108102", "102163", "108100"}},
        {21, {"108102", "108108"}},      {lastOfAlliances, {"108102", "105857", "108100"}},
    };
    std::string text;
    // The words of the matching entry are translated and joined with single spaces, none before
    // the first. A number without an entry leaves the text empty.
    for (const Name& name : names)
        if (name.category == category)
            for (const char* word : name.words)
                text += (text.empty() ? "" : " ") + localText(word);
    return text;
}

// The view

bool RankingView::initRanking(const Kind& kind, const std::vector<int>& sheets)
{
    // Nothing is requested here; that is left to getRankData. m_kind is kept because onEnter,
    // getRankData and the tip button read it later.
    PopupBaseView::init();
    m_kind = kind;
    useSheets(this, sheets);
    loadLayout(this, "AllianceRank");
    setTitleName(RankingCategory::nameOf(kind.category));
    // The list's node grows by as much as the background was stretched, so the two stay in step.
    growDownward(m_infoList, stretchBG(m_buildBG));
    m_textTitle1->setString(localText("115825"));
    m_rankTitle->setString(localText("108104", {""}));
    return true;
}

void RankingView::addTable(const Size& rowSize, const std::function<size_t()>& count,
                           const std::function<TableViewCell*(int)>& fill)
{
    m_tableView = ListView::in(m_infoList, rowSize, count, fill);
    m_tableView->setTouchPriority(1);
}

bool RankingView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoList, m_buildBG, m_rankText, m_rankTitle, m_textTitle1, m_textTitle2, m_totalNode);
}

ControlHandler RankingView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onTipBtnClick", &RankingView::onTipBtnClick);
}

void RankingView::onEnter()
{
    PopupBaseView::onEnter();
    // Tests the first character, so valueHeader may be empty but must not be null.
    m_textTitle2->setString(*m_kind.valueHeader ? localText(m_kind.valueHeader) : "");
}

void RankingView::getRankData()
{
    // A Kind without makeRequest is allowed: then nothing is sent.
    if (m_kind.makeRequest)
        request(this, m_kind.makeRequest()).waitOnScreen().send();
}

void RankingView::onTipBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(TipsView::create(localText(m_kind.rules), static_cast<int>(HorizontalAlignment::center)));
}

// A row

void RankingRow::initRow(const char* layout)
{
    CCBLoadFile(layout, this, this);
    // The touch isn't swallowed, so the list can still scroll when the finger goes down on a row.
    touchesOnStage(this, 1, Swallow::no);
}

bool RankingRow::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_numText, m_text3)
        .asFamily("m_numspr", m_numspr)
        .MEMBERS(m_headNode, m_rankNode, m_hintBGNode, m_firstNode, m_secondNode, m_thirdNode, m_normalNode,
                 m_selfNode);
}

void RankingRow::showPlace(int index, bool isOwn)
{
    // index counts from 0. Index 1 shows the second medal and ground and hides the number; index 3
    // shows no medal but the normal ground and "4". Each node is set either way, so a row can be
    // given another place later.
    const int medals = static_cast<int>(m_numspr.size());
    for (int i = 0; i < medals; ++i)
        m_numspr[i]->setVisible(i == index);
    m_firstNode->setVisible(index == 0);
    m_secondNode->setVisible(index == 1);
    m_thirdNode->setVisible(index == 2);
    m_normalNode->setVisible(index >= medals);
    m_numText->setVisible(index >= medals);
    m_numText->setString(CC_ITOA(index + 1));
    m_selfNode->setVisible(isOwn);
}

bool RankingRow::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Where this returns false, ccTouchEnded isn't called for the touch.
    return isTouchInside(m_hintBGNode, touch) && isTouchUnclipped(this, touch);
}

void RankingRow::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A finger that has dragged the list also ends here, so only a tap that is still on the row's
    // ground counts.
    if (isTap(touch, 20) && isTouchInside(m_hintBGNode, touch))
        tapped();
}
