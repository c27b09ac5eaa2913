/*
 * Fetches the results of earlier events and lists them as one flat column of rows. A table says
 * for each kind of history which command to send, under which keys the reply keeps heads and
 * entries, and which texts to show. ask sends the command, showReply turns the nested rounds into
 * rows, and a cell chooses its look from the keys that its row has. The list for ownScores ends in
 * a button that opens the one for scoreRanks in a second window.
 */
#include "view/popup/events/ActivityHistoryView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/CrossServerCommands.h"
#include "Net/command/EventCommands.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "model/NameAndPortrait.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

namespace
{
// Gives one function for each command with its arguments, so the table can hold plain function
// pointers and a command is made only when it is asked for.
template <class Query, const char*... type>
CommandBase* query()
{
    return new Query(type...);
}
// Named arrays, because a string literal cannot be a template argument.
constexpr char ofUsers[] = "user";
constexpr char ofKingdoms[] = "kingdom";

struct HistoryKind
{
    const char* title;
    CommandBase* (*ask)();
    const char* headKey; // of a round's time or number
    const char* entriesKey;
    // showDay leaves the war kinds before it reads this, so theirs can be empty.
    const char* dayTitle;
    // Null leaves the tip as it is when no rows came.
    const char* emptyText;
};
/** In the order of `ActivityHistoryView::Kind`. */
constexpr HistoryKind kinds[] = {
    {"105825", query<ActivityScoreHistoryCommand>, "round", "rankList", "105827", "105834"},
    {"105836", query<ActivityLastHistoryCommand>, "time", "rankList", "105827", "105834"},
    {"133085", query<GeAlliancetRankInfoCommand>, "time", "roundList", "133009", "133089"},
    {"133086", query<GetUserRankInfoCommand>, "time", "roundList", "133063", "133089"},
    {"138017", query<CKFGetTopInfoCommand, ofUsers>, "round", "roundList", "", nullptr},
    {"138015", query<CKFGetTopInfoCommand, ofKingdoms>, "round", "roundList", "", nullptr},
};

/** Null for a kind that nobody knows. */
const HistoryKind* kindOf(int kind)
{
    // Six entries make 0 to 5 valid; other numbers give null instead of a read past the table.
    return kind >= 0 && kind < static_cast<int>(std::size(kinds)) ? &kinds[kind] : nullptr;
}

bool isOfWar(int kind)
{
    return kind == ActivityHistoryView::warPlayers || kind == ActivityHistoryView::warKingdoms;
}

ValueDict* rowWith(const char* key, const std::string& value)
{
    // The cell and sizeOfRow recognise the row by this one key.
    ValueDict* row = ValueDict::create();
    row->set(key, value);
    return row;
}
} // namespace

// A line

ActivityHistoryCell* ActivityHistoryCell::create(ValueDict* row, int kind)
{
    auto* cell = createWith<ActivityHistoryCell>(&ActivityHistoryCell::init);
    cell->setData(row, kind);
    return cell;
}

bool ActivityHistoryCell::init()
{
    loadLayout(this, "ActivityHistoryRankCell");
    if (isHD())
    {
        // The same size with finer glyphs: a font of 20 becomes 40, drawn at half scale.
        for (const auto& label : {m_numLabel, m_nameTxt, m_titleTxt, m_allianceTxt, m_timeTxt})
        {
            label->setScale(0.5f);
            label->setFontSize(label->getFontSize() * 2);
        }
    }
    CCCommonUtils::setButtonTitle(m_btnHistory, localText("105836"));
    return true;
}

bool ActivityHistoryCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_numLabel, m_nameTxt, m_titleTxt, m_allianceTxt, m_timeTxt, m_line, m_renderBg1,
                 m_renderBg2, m_rankNode, m_allianceNode, m_titleNode, m_rNode, m_btnHistory);
}

ControlHandler ActivityHistoryCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickHistory", &ActivityHistoryCell::onClickHistory);
}

void ActivityHistoryCell::setData(ValueDict* row, int kind)
{
    // Back to blank first, so nothing of a former row shows when a cell is given a new one.
    clear();
    // The first key found decides, and a row with none of the three is an entry. An entry that
    // carried "time" or "round" itself would be drawn as a head.
    if (row->has("history"))
    {
        m_btnHistory->setVisible(true);
    }
    else if (row->has("time"))
    {
        showDay(row, kind);
    }
    else if (row->has("round"))
    {
        m_titleNode->setVisible(true);
        m_titleTxt->setString(localText("105826", {row->getText("round")}));
    }
    else
    {
        showEntry(row, kind);
    }
}

void ActivityHistoryCell::clear()
{
    for (const auto& part : {m_line, m_renderBg1, m_renderBg2, m_titleNode, m_rNode})
        part->setVisible(false);
    m_btnHistory->setVisible(false);
    for (const auto& label : {m_numLabel, m_nameTxt, m_titleTxt, m_timeTxt})
        label->setString("");
    // Undoes the shift that showDay makes.
    m_titleTxt->setPositionX(0);
}

void ActivityHistoryCell::showDay(const ValueDict* row, int kind)
{
    m_titleNode->setVisible(true);
    m_titleTxt->setPositionX(-15);
    if (isOfWar(kind))
        return;
    // The time comes in milliseconds, while the date is made from seconds: 1500000000000 becomes
    // 1500000000.
    m_timeTxt->setString(CCCommonUtils::timeStampToYMD(static_cast<long>(row->getLong("time") / 1000)));
    const HistoryKind* known = kindOf(kind);
    m_titleTxt->setString(localText(known ? known->dayTitle : "105827"));
}

void ActivityHistoryCell::showEntry(const ValueDict* row, int kind)
{
    constexpr int lastWithPicture = 3;
    m_rNode->setVisible(true);
    m_rankNode->removeAllChildren();
    m_allianceNode->removeAllChildren();
    m_nameTxt->setColor({201, 188, 149});
    m_allianceTxt->setColor({173, 164, 154});

    const int rank = row->getInt("rank");
    // Entries of scoreRanks carry the totalRank mark from addEntries; from siegeAlliances on, the
    // number of the kind is enough. What is left gets the plain line and a bare number.
    const bool isRanking = row->has("totalRank") || kind >= ActivityHistoryView::siegeAlliances;
    m_line->setVisible(!isRanking);
    m_renderBg1->setVisible(isRanking);
    if (isRanking && rank <= lastWithPicture)
    {
        m_renderBg2->setVisible(true);
        // The numbers of the pictures run one ahead of the ranks: rank 1 shows
        // Alliance_Ranking2.png and rank 3 shows Alliance_Ranking4.png.
        const std::string picture = CCCommonUtils::format("Alliance_Ranking%d.png", rank + 1);
        m_rankNode->addChild(CCLoadSprite::createSprite(picture));
        m_nameTxt->setColor({255, 201, 0});
        m_allianceTxt->setColor({216, 168, 107});
    }
    else
    {
        m_numLabel->setString(std::to_string(rank));
    }

    // The alliance may stand under either of two keys; abbr is taken first.
    std::string name =
        nameWithAlliance(row->getText(row->has("abbr") ? "abbr" : "allianceAbbr"), row->getText("name"));
    // A serverId of 12 adds "#12" to the name, except in the list of warKingdoms.
    if (row->has("serverId") && kind != ActivityHistoryView::warKingdoms)
        name += "#" + row->getText("serverId");
    m_nameTxt->setString(name);
}

void ActivityHistoryCell::onClickHistory(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(ActivityHistoryView::create(ActivityHistoryView::scoreRanks));
}

// The window

ActivityHistoryView* ActivityHistoryView::create(int kind)
{
    return createWith<ActivityHistoryView>(&ActivityHistoryView::init, kind);
}

bool ActivityHistoryView::init(int kind)
{
    PopupBaseView::init();
    // Stored before the list's callbacks and ask() read it.
    m_kind = kind;
    setIsHDPanel(true);
    // If the frame is already known, its sheet need not be loaded again.
    if (!CCLoadSprite::getSF("Activity_line.png"))
        useSheets(this, {8});
    setModelLayerOpacity(0);
    loadLayout(this, "ActivityHistoryView");
    // m_rows is empty until the reply comes, so the list starts without lines and showReply
    // reloads it.
    m_list = ListView::in(
        m_infoList, {510, 60}, [this] { return m_rows->count(); },
        [this](int i)
        { return m_list->cell<ActivityHistoryCell>(CCCommonUtils::castDict(m_rows->get(i)), m_kind); });
    m_list->setCellSizes([this](int i) { return sizeOfRow(i); });
    m_list->setTouchPriority(-50);
    touchesOnStage(this, 1, Swallow::yes);
    ask();
    return true;
}

bool ActivityHistoryView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_infoList, m_viewBg, m_titleTxt, m_tip);
}

void ActivityHistoryView::onEnter()
{
    PopupBaseView::onEnter();
    // An unknown kind leaves the title as the layout has it.
    if (const HistoryKind* kind = kindOf(m_kind))
        m_titleTxt->setString(localText(kind->title));
}

bool ActivityHistoryView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Closes as soon as a finger goes down outside the panel. The touch is claimed either way and
    // swallowed, so that it does not also work on what lies beneath.
    if (!isTouchInside(m_viewBg, touch))
        closeSelf();
    return true;
}

Size ActivityHistoryView::sizeOfRow(int index) const
{
    const ValueDict* row = CCCommonUtils::castDict(m_rows->get(index));
    // Must go by the same keys as setData, or a row would have the look of one sort and the height
    // of another.
    const bool isHead = row->has("round") || row->has("time");
    return {510, isHead ? 88.f : row->has("history") ? 100.f : 60.f};
}

void ActivityHistoryView::ask()
{
    const HistoryKind* kind = kindOf(m_kind);
    // Nothing is asked for an unknown kind, so showReply and addRounds can dereference
    // kindOf(m_kind) without a test.
    if (!kind)
        return;
    request(this, kind->ask()).spinIn(m_infoList).then(&ActivityHistoryView::showReply);
    if (m_kind == ownScores)
        ActivityController::getInstance()->activityRecord(3);
}

void ActivityHistoryView::showReply(ValueDict* params)
{
    // A reply without a list ends like one without rows, with the text for an empty history.
    if (ValueArray* rounds = params->getArray("list"))
        addRounds(rounds);
    const char* emptyText = kindOf(m_kind)->emptyText;
    if (m_rows->count() > 0)
        m_tip->setString("");
    else if (emptyText)
        m_tip->setString(localText(emptyText));
    m_list->reloadData();
}

void ActivityHistoryView::addRounds(ValueArray* rounds)
{
    const HistoryKind& kind = *kindOf(m_kind);
    if (m_kind == ownScores)
    {
        // The round that still goes on
        const ValueDict* first = CCCommonUtils::castDict(rounds->first());
        // Round 0 is looked for while it can still be in front, and only then is the order turned:
        // 0, 1, 2, 3 becomes 3, 2, 1. After the turn it would be at the end and stay in.
        if (first->has("round") && first->getInt("round") == 0)
            rounds->removeAt(0);
        rounds->reverse();
    }
    for (const ValueDict* round : recordsOf(rounds))
    {
        // For ownScores the head is read as a number and written out again; the others pass its
        // text on. A war round without the key adds its entries with no head above them.
        if (m_kind == ownScores)
            m_rows->add(rowWith(kind.headKey, std::to_string(round->getInt(kind.headKey))));
        else if (!isOfWar(m_kind) || round->has(kind.headKey))
            m_rows->add(rowWith(kind.headKey, round->getText(kind.headKey)));
        if (ValueArray* entries = round->getArray(kind.entriesKey))
            addEntries(entries);
    }
    // Becomes the button at the foot of the list; the key alone counts, not the value.
    if (m_kind == ownScores)
        m_rows->add(rowWith("history", "history"));
}

void ActivityHistoryView::addEntries(ValueArray* entries)
{
    for (ValueDict* entry : recordsOf(entries))
    {
        // Marks the entry itself, not a copy. Without the mark showEntry would draw it as a plain
        // line, since scoreRanks lies below siegeAlliances.
        if (m_kind == scoreRanks)
            entry->set("totalRank", "totalRank");
        m_rows->add(entry);
    }
}
