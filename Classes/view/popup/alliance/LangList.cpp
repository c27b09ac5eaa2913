/*
 * Shows the languages as a grid and sends the tapped one to the server as the alliance's. init()
 * reads the languages, sizes the grid by their count and has the table ask for its single row,
 * which makeGrid() fills with the cells. The list takes taps itself: ccTouchEnded() finds the cell
 * and passes its index to choose(). That index serves both m_languages and m_cells, so the two
 * must keep the same order.
 */
#include "view/popup/alliance/LangList.h"

#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/AllianceAdminCommands.h"
#include "controller/LocalController.h"
#include "engine/control/HitTest.h"
#include "model/AllianceInfo.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

namespace
{
constexpr int markTag = 1;

// Has to agree with LangListCell, whose content is 70 high and is scaled by 2 on HD, which makes
// 140.
float rowHeight()
{
    return byScreen(70, 140);
}
} // namespace

// A language

LangListCell* LangListCell::create(const std::string& langId, bool selected)
{
    return createWith<LangListCell>(&LangListCell::init, langId, selected);
}

bool LangListCell::init(const std::string& langId, bool selected)
{
    setContentSize({280, 70});
    setAnchorPoint({0, 0});
    if (isHD())
        setScale(2);
    CCBLoadFile("UpdateAllianceLangCell", this, this);
    // The whole cell is doubled on HD. A font of 44 at half scale comes out as 44 * 0.5 * 2 = 44,
    // drawn from large glyphs instead of stretched small ones.
    if (isHD())
    {
        m_langText->setScale(0.5f);
        m_langText->setFontSize(44);
    }
    setData(langId, selected);
    return true;
}

void LangListCell::setData(const std::string& langId, bool selected)
{
    m_langText->setString(localText(langId));
    setCelect(selected);
}

void LangListCell::setCelect(bool selected)
{
    if (Node* mark = m_celectNode->getChildByTag(markTag))
        mark->setVisible(selected);
}

bool LangListCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_langText, m_celectNode, m_clickNode);
}

// The list

LangList* LangList::create(Node* container)
{
    return createWith<LangList>(&LangList::init, container);
}

LangList::~LangList() = default;

bool LangList::init(Node* container)
{
    m_container = container;
    setContentSize(container->getContentSize());
    setAnchorPoint({0, 0});
    readLanguages();
    // Adding 1 before halving rounds an odd count up: 11 languages take 6 rows, 420 high at 70
    // each. The count comes from readLanguages(), which therefore runs first.
    m_gridSize = {getContentSize().width, rowHeight() * static_cast<float>((m_languages.size() + 1) / 2)};
    m_table = ListView::in(
        this, m_gridSize, [] { return 1; }, [this](int /*index*/) { return makeGrid(); });
    // Only once m_table is set, since makeGrid() uses it to look for a spare cell.
    m_table->reloadData();
    touchesOnStage(this, 0, Swallow::no);
    return true;
}

void LangList::readLanguages()
{
    constexpr int firstId = 9500;
    const int count = static_cast<int>(rowsOf("language").size());
    int others = none; // the entry without a code stands for all languages
    for (int i = 0; i < count; ++i)
    {
        // The ids must follow each other without a gap: 11 rows are read as 9500 to 9510.
        const ValueDict* language = rowOf(firstId + i);
        m_languages.push_back(language->getText("lang_id"));
        if (m_languages.back() == AllianceInfo::own().language)
            m_selected = i;
        if (language->getText("lang_ma").empty())
            others = i;
    }
    // A language that is not in the table falls back to the entry for all. Without such an entry
    // m_selected keeps the value of none, far above the indices of a short list, and no cell is
    // marked.
    if (m_selected == none)
        m_selected = others;
}

/** The last one stands for all. */
bool LangList::isMarked(int index) const
{
    // Of 11 languages, choosing index 3 marks that cell alone, while choosing index 10 marks all
    // of them.
    return index == m_selected || m_selected == static_cast<int>(m_languages.size()) - 1;
}

TableViewCell* LangList::makeGrid()
{
    // A spare grid still has its cells, and choose() keeps their marks up to date, so it can be
    // used unchanged.
    if (TableViewCell* grid = m_table->dequeueCell())
        return grid;
    // These are plain pointers to children of the former grid and keep nothing alive, so they are
    // dropped before a new grid is filled.
    m_cells.clear();
    TableViewCell* grid = TableViewCell::create();
    for (int i = 0; i < static_cast<int>(m_languages.size()); ++i)
    {
        LangListCell* cell = LangListCell::create(m_languages[i], isMarked(i));
        // Positions are lower left corners, while the indices run from the top. In a grid 420
        // high, index 3 goes to the right half at 420 - 70 * 2 = 280, and index 10 to the left at
        // 0.
        cell->setPosition(static_cast<float>(i % 2) * m_gridSize.width / 2,
                          m_gridSize.height - rowHeight() * static_cast<float>(i / 2 + 1));
        grid->addChild(cell);
        m_cells.push_back(cell);
    }
    return grid;
}

bool LangList::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return m_container->getParent() && m_container->getParent()->isVisible() &&
           isTouchInside(m_container, touch) && isTouchUnclipped(this, touch);
}

void LangList::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float dragDistance = 30;
    // A longer vertical move is a scroll and chooses nothing; exactly 30 still counts as a tap.
    if (movedY(touch) > dragDistance)
        return;
    for (size_t i = m_cells.size(); i-- > 0;)
        if (isTouchInside(m_cells[i], touch))
            return choose(static_cast<int>(i));
}

void LangList::choose(int index)
{
    // Set before the marks are refreshed, because isMarked() reads it. The loop goes through all
    // cells, as a change to or from the last entry affects more than two marks.
    m_selected = index;
    for (size_t i = 0; i < m_cells.size(); ++i)
        m_cells[i]->setCelect(isMarked(static_cast<int>(i)));
    auto* command = new ChangeAllianceAttributesCommand();
    command->putParam("language", m_languages[index]);
    request(this, command).then(&LangList::changeLangSuccess);
}

/** The alliance's record follows by a push, which may come later. */
void LangList::changeLangSuccess(ValueDict* /*params*/)
{
    hint("115239", {localText(m_languages[m_selected])});
}
