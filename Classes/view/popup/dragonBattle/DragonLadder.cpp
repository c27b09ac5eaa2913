/*
 * Runs a list that unfolds in two steps, from tiers to levels to entries, and places its rows by
 * hand. A tapped row changes nothing itself: it posts its place as text, and the view reads that,
 * opens or closes every tier anew and then sets all positions. Heights travel the other way, from
 * a level to its tier's m_levelArea and on to the total of the scroll view. State therefore has to
 * change before heights are asked for, and heights have to be known before rows are placed.
 */
#include "view/popup/dragonBattle/DragonLadder.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/NumberLists.h"
#include "Ext/ScalarIn.h"
#include "Net/command/DragonBattleCommands.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

#include <cmath>

namespace
{
/** From the highest tier to the lowest; all but the first with their level. */
constexpr const char* tierNames[] = {"140029", "140028", "140027", "140026", "140025", "140024"};
constexpr int closedLevel = 270; // how the arrows are turned
constexpr int openTier = 90;
} // namespace

// A row

bool LadderRow::init(const char* layout, const LadderForm& form, int tier, Node* clipNode)
{
    // Only the address is kept, so the form must outlive the row; a temporary would leave it
    // dangling.
    m_form = &form;
    m_tier = tier;
    m_clipNode = clipNode;
    loadLayout(this, layout);
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool LadderRow::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // Layouts call the tappable node by either of two names, and both end in m_tapArea.
    return bindMembers(this, target, name, node)
        .MEMBERS(m_titleTxt, m_rankIcon, m_arrow)
        .as("m_bg", m_tapArea)
        .as("m_clickNode", m_tapArea);
}

bool LadderRow::isTouched(Touch* touch) const
{
    // Rows scrolled out of the list still exist beyond its edge, so the touch must also lie within
    // the holder.
    return isTouchInside(m_tapArea, touch) && isTouchInside(m_clipNode, touch);
}

bool LadderRow::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isTouched(touch);
}

void LadderRow::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A finger that moved more than 30 has scrolled the list and is no tap.
    if (movedDistance(touch) <= 30 && isTouched(touch))
        post(m_form->clicked, place());
}

// A level

bool LadderLevel::init(const char* layout, const LadderForm& form, int tier, int level, Node* clipNode)
{
    constexpr int belowTheRow = -1000;
    LadderRow::init(layout, form, tier, clipNode);
    m_level = level;
    m_titleTxt->setString(localText(tierNames[tier], {std::to_string(level)}));

    // Lines are rounded up: 50 entries in 2 columns give (50 + 1) / 2 = 25, and 51 would give 26.
    // The entry width has to be from 1 to 640, or there would be a division by zero here or in the
    // next line.
    const int columns = 640 / form.entryWidth;
    const auto height = static_cast<float>(form.entryHeight * ((form.entries + columns - 1) / columns));
    Node* holder = Node::create();
    holder->setContentSize({640, height});
    // Puts the holder's upper edge at the row's own origin, so the entries hang below it.
    holder->setPositionY(-height);
    addChild(holder, belowTheRow);
    // A closed level reports no entries, so its list makes no cells for them.
    m_list = ListView::in(
        holder, Size(form.entryWidth, form.entryHeight),
        [this] { return m_isOpen ? static_cast<size_t>(this->form().entries) : 0; },
        [this](int /*i*/) { return entry(); });
    m_list->setColumns(columns);
    m_list->setTouchEnabled(false); // the whole list scrolls
    return true;
}

std::string LadderLevel::place() const
{
    return LadderRow::place() + "_" + std::to_string(m_level);
}

void LadderLevel::showMember()
{
    // Set before the reload, which asks for the number of entries and gets 0 while this is false.
    m_isOpen = true;
    m_arrow->setRotation(0);
    m_list->reloadData();
}

void LadderLevel::reset()
{
    m_isOpen = false;
    m_arrow->setRotation(closedLevel);
    m_list->reloadData();
}

int LadderLevel::getCellHeight() const
{
    return form().levelHeight + (m_isOpen ? static_cast<int>(m_list->getViewSize().height) : 0);
}

// A tier

bool LadderTier::init(const char* layout, const LadderForm& form, int tier, Node* clipNode)
{
    LadderRow::init(layout, form, tier, clipNode);
    if (tier == 0)
    {
        m_titleTxt->setString(localText(tierNames[0]));
        return true;
    }
    m_titleTxt->setString(localText(tierNames[tier], {""}));
    for (const auto& [key, step] : ActivityController::getInstance()->m_dragonRankInfos)
    {
        // Ranks count from 1 and tiers from 0, so tier 2 takes the steps of rank 3. updateTowData
        // finds a level by its position in m_levels, so the steps of a rank have to come in the
        // order of their levels, starting with 1.
        if (step.rank == tier + 1 && m_levels.size() < form.mostLevels)
            m_levels.emplace_back(createLevel(step.level));
    }
    return true;
}

bool LadderTier::showTowMembers(int level)
{
    m_isOpen = true;
    m_arrow->setRotation(openTier);
    // Sets m_levelArea from the levels, so it has to run before the highest tier, which has none,
    // puts its fixed area there.
    const bool hasOpened = updateTowData(level);
    if (tier() == 0)
    {
        showTopNode(true);
        m_levelArea = form().topTierArea;
    }
    return hasOpened;
}

// Opens the level asked for and closes the rest, stacking them downward. With a first level at 80,
// a margin of 40 and three closed levels of 64, they lie at -80, -144 and -208 and the area is 40
// + 192 = 232. A level of -1 matches none and closes all.
bool LadderTier::updateTowData(int level)
{
    bool hasOpened = false;
    int y = -form().firstLevel;
    m_levelArea = form().levelMargin;
    for (size_t i = 0; i < m_levels.size(); ++i)
    {
        LadderLevel* row = m_levels[i];
        // A level that is already open fails this test and is reset, so a second tap closes it.
        if (level == static_cast<int>(i) + 1 && !row->isOpen())
        {
            row->showMember();
            hasOpened = true;
        }
        else
            row->reset();
        row->setPositionY(static_cast<float>(y));
        y -= row->getCellHeight();
        m_levelArea += row->getCellHeight();
        // reset takes the levels off the tier, so they are added again when it opens.
        if (!row->getParent())
            addChild(row);
    }
    return hasOpened;
}

void LadderTier::reset()
{
    m_isOpen = false;
    showTopNode(false);
    m_arrow->setRotation(0);
    for (const auto& level : m_levels)
    {
        level->reset();
        // The rows survive this, because m_levels still holds them.
        level->removeFromParent(false);
    }
}

int LadderTier::getCellHeight() const
{
    return form().tierHeight + (m_isOpen ? m_levelArea : 0);
}

// The panel

float LadderView::stretchList()
{
    float growth = stretchBG(m_viewBg);
    m_viewBg->setVisible(false);
    // In the HD layout the growth is whatever the screen has beyond 2048: a height of 2732 gives
    // 684.
    if (isHD())
        growth = std::trunc(Director::shared()->getWinSize().height - 2048);
    growDownward(m_infoList, growth);
    return growth;
}

void LadderView::addTiers(const LadderForm& form)
{
    m_scroll = scrollIn(m_infoList);
    for (int i = 0; i < static_cast<int>(std::size(tierNames)); ++i)
    {
        m_tiers.emplace_back(createTier(i));
        m_scroll->addChild(m_tiers.back());
    }
    // The panel starts with the highest tier open and the others closed.
    updatePosition(0, -1);
    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, form.clicked, &LadderView::updateData);
    request(this, new DragonBattleRankCommand).send();
}

void LadderView::updateData(RefObject* place)
{
    if (!place)
        return;
    // "3" gives one number and closes or opens a tier; "3_2" gives two and goes to a level in it.
    // Any other count closes everything.
    const std::vector<int> parts = numbersOf(textIn(place), "_");
    if (parts.size() == 1)
        updatePosition(parts[0], -1);
    else if (parts.size() == 2)
        updatePosition(parts[0], parts[1]);
    else
        updatePosition(-1, -1);
}

void LadderView::updatePosition(int tier, int level)
{
    constexpr int firstTier = 80; // below the upper end
    int total = 0;
    for (int i = 0; i < static_cast<int>(m_tiers.size()); ++i)
    {
        LadderTier* row = m_tiers[i];
        // A tap on an open tier closes it, but a tap on one of its levels must keep it open, hence
        // the test for -1.
        if (i == tier && (level != -1 || !row->isOpen()))
            row->showTowMembers(level);
        else
            row->reset();
        total += row->getCellHeight();
    }
    showFromTop(m_scroll, static_cast<float>(total));
    // Rows go from the upper end down. With tiers of 94 and the first one open with 220 more, the
    // total is 314 + 5 * 94 = 784; the first lies at 704, the second at 704 - 314 = 390.
    int y = total - firstTier;
    for (const auto& row : m_tiers)
    {
        row->setPositionY(static_cast<float>(y));
        y -= row->getCellHeight();
    }
}
