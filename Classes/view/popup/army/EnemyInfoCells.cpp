/*
 * Builds the rows that tell about a coming march: headings that also draw the ground behind a
 * section, armies with their soldiers, and lines for sciences and abilities. The army and trait
 * rows add up their own height in m_h while they put their children at negative y, so getH is
 * right as soon as create returns. A heading works the other way round: it is made first and gets
 * the height of its rows later through setBGHeight.
 */
#include "view/popup/army/EnemyInfoCells.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/NameAndPortrait.h"
#include "view/popup/army/NewEnemyInfoMoreView.h"
#include "view/popup/mail/DetectArmyCell.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr Color3B armyColor = {250, 190, 177};

float fontSize()
{
    return byScreen(22, 45);
}

/** Where figures end. */
float rightEdge()
{
    return byScreen(560, 1400);
}

// The place is the label's left end when anchorX is 0 and its right end when it is 1, so figures
// of different length can end at one edge. Vertically the text is centred on the place.
CCLabelQJ* createLabel(const std::string& text, float size, const Color3B& color, float anchorX,
                       const Point& place)
{
    CCLabelQJ* label = CCLabelQJ::create(text, size);
    label->setColor(color);
    label->setAnchorPoint({anchorX, 0.5f});
    label->setPosition(place);
    return label;
}
} // namespace

// A heading

TitleCell* TitleCell::create(const std::string& title, const std::string& subtitle)
{
    return createWith<TitleCell>(&TitleCell::init, title, subtitle);
}

bool TitleCell::init(const std::string& title, const std::string& subtitle)
{
    // Loading the layout is what fills the bound labels, through onAssignCCBMemberVariable, so it
    // has to come before any use of them.
    CCBLoadFile("EnemyInfoDetailCell", this, this);
    m_title1->setString(title);
    m_title2->setString(subtitle);
    return true;
}

bool TitleCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_title1, m_title2, m_bg, m_decoration);
}

// The 95 is room for the heading itself: rows of 200 give a ground of 295 and a decoration of 295
// - 64 = 231. Only the heights change; the widths stay as the layout has them.
void TitleCell::setBGHeight(int rowsHeight)
{
    // A heading without rows is 50 high, which would leave the decoration 50 - 64 = -14, so it is
    // hidden.
    if (rowsHeight == 0)
        hideDecoration();
    const auto height = static_cast<float>(rowsHeight == 0 ? 50 : rowsHeight + 95);
    m_bg->setContentSize({m_bg->getContentSize().width, height});
    m_decoration->setContentSize({m_decoration->getContentSize().width, height - 64});
}

int TitleCell::getBGHeight() const
{
    return static_cast<int>(m_bg->getContentSize().height);
}

void TitleCell::hideDecoration()
{
    m_decoration->setVisible(false);
}

// An army

ArmyInfoCell* ArmyInfoCell::create(const Army& army, int buildId, bool isOneOfSeveral, bool isMonster)
{
    return createWith<ArmyInfoCell>(&ArmyInfoCell::init, army, buildId, isOneOfSeveral, isMonster);
}

bool ArmyInfoCell::init(const Army& army, int buildId, bool isOneOfSeveral, bool isMonster)
{
    using View = NewEnemyInfoMoreView;
    // A monster's numbers are shown whatever the tower; for other armies the tower must be among
    // those that tell counts, or at least among those that tell kinds.
    const bool showsCounts = isMonster || View::isContains(View::soldierCounts, buildId);
    if (!showsCounts && !View::isContains(View::soldierKinds, buildId))
    {
        // Nothing is known of the soldiers, so the row is a bare header, or empty with height 0
        // for a lone army. No frame is made in either case.
        if (isOneOfSeveral)
            addHeader(army, 0, true); // below the portrait the next army would cover the name
        return true;
    }

    // The frame is added first so that it lies behind the rest, and gets its size last, when m_h
    // is final.
    NineSprite* frame = CCLoadSprite::createScale9Sprite("Mail_frame02.png");
    frame->setAnchorPoint({0, 1});
    addChild(frame);
    m_h += byScreen(10, 30);
    // The header is placed by its own top, not by m_h, and must come before the divider and the
    // soldiers, which go below the height it adds.
    if (isOneOfSeveral || isMonster)
        addHeader(army, byScreen(-15, -30), isMonster);
    if (isOneOfSeveral)
        addDivider();
    else
        m_h += 10;

    for (const auto& [armyId, count] : army.soldiers)
    {
        // The height is added before the row is placed, so a row's origin is at the bottom of its
        // space. A lone army that is no monster has its first row at -(10 + 10 + 110) = -130, with
        // the first value of each byScreen pair.
        m_h += byScreen(110, 220);
        // A count of -1 is passed when the tower tells the kinds but not the numbers.
        Node* row = DetectArmyCell::create(armyId, showsCounts ? count : -1, false, isMonster);
        row->setPosition(0, -m_h);
        addChild(row);
    }
    m_h += byScreen(5, 30);
    // With two kinds of soldiers, a lone army that is no monster comes to 10 + 10 + 2 * 110 + 5 =
    // 245, by the same first values.
    frame->setContentSize(Size(byScreen(608, 1476), m_h));
    return true;
}

// Only the height of the portrait's ground is added to m_h. A name below the portrait lies outside
// that height and relies on the room that the divider adds.
void ArmyInfoCell::addHeader(const Army& army, float top, bool isNameBeside)
{
    constexpr float left = 35;
    Sprite* ground = CCLoadSprite::createSprite("icon_BG.png");
    ground->setAnchorPoint({0, 1});
    ground->setPosition(left, top);
    addChild(ground);
    const Size size = ground->getContentSize();
    const float middle = top - size.height / 2;

    Sprite* portrait = CCLoadSprite::createSprite(army.picture + ".png");
    portrait->setPosition(left + size.width / 2, middle);
    // Eight less than the ground's width, so that a rim of the ground stays visible around the
    // portrait.
    addChild(CCCommonUtils::setSpriteMaxSize(portrait, static_cast<int>(size.width) - 8));

    const std::string name = nameWithAlliance(army.allianceAbbr, army.name);
    const Point namePlace =
        isNameBeside ? Point(left + size.width + 10, middle) : Point(left, top - size.height - 20);
    addChild(createLabel(name + "  " + localText("107005", {std::to_string(army.level)}), fontSize(),
                         armyColor, 0, namePlace));
    addChild(createLabel(CC_ITOA(army.total), 22, armyColor, 1, {rightEdge(), middle}));
    m_h += static_cast<int>(size.height);
}

void ArmyInfoCell::addDivider()
{
    Sprite* line = CCLoadSprite::createSprite("Mail_line_new.png");
    line->setScale(0.9f);
    // The line lies 45 below what is there so far, and 10 more are left beneath it.
    line->setPosition(byScreen(302, 768), -m_h - 45);
    addChild(line);
    m_h += 55;
}

// Sciences and abilities

void EnemyTraitCell::show(const std::string& id, int sheet)
{
    useSheets(this, {sheet});
    const float scale = byScreen(1, 2);
    Sprite* frame = CCLoadSprite::createSprite("icon_kuang.png");
    frame->setAnchorPoint({0, 1});
    frame->setScale(scale);
    addChild(frame);
    // The content size takes no account of the node's own scale, so it is multiplied here to get
    // the space the frame really covers.
    const Size size(frame->getContentSize().width * scale, frame->getContentSize().height * scale);
    // Must be set before addLabel is called, which centres its text on this height.
    m_h = static_cast<int>(size.height);

    Sprite* icon = CCLoadSprite::createSprite(CCCommonUtils::getIcon(id));
    icon->setScale(scale);
    icon->setPosition(size.width / 2, -size.height / 2);
    addChild(CCCommonUtils::setSpriteMaxSize(icon, static_cast<int>(size.width)));
    addLabel(CCCommonUtils::getNameById(id), size.width + 10, 0);
}

void EnemyTraitCell::addLabel(const std::string& text, float x, float anchorX)
{
    // Dividing by a float keeps the half of an odd height: 85 gives -42.5.
    addChild(createLabel(text, fontSize(), {46, 23, 0}, anchorX, {x, -m_h / 2.f}));
}

ScienceInfoCell* ScienceInfoCell::create(const std::string& scienceId, int level)
{
    return createWith<ScienceInfoCell>(&ScienceInfoCell::init, scienceId, level);
}

bool ScienceInfoCell::init(const std::string& scienceId, int level)
{
    show(scienceId, 5);
    // The level ends at the same edge as an army's total.
    addLabel(std::to_string(level), rightEdge(), 1);
    return true;
}

AbilityCell* AbilityCell::create(const std::string& abilityId)
{
    return createWith<AbilityCell>(&AbilityCell::init, abilityId);
}

bool AbilityCell::init(const std::string& abilityId)
{
    show(abilityId, 105);
    return true;
}
