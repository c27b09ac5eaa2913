/*
 * Turns a BattleDetailRow into a table cell. setData shows the parts of the layout that belong to
 * the row's kind; for an army, linesOf flattens the defences, soldiers, dragon and generals' kills
 * into Texts, which showArmy stacks from the bottom up as DetailBattleCellCCB nodes.
 * BattleDetailRow's lines and height count the same records without building anything, so a new
 * sort of line has to be added both there and in linesOf, or the cell's height no longer fits its
 * content.
 */
#include "view/popup/mail/BattleDetailCells.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/ArmyInfo.h"
#include "model/GlobalData.h"
#include "view/popup/mail/DetectArmyCell.h"
#include "view/popup/mail/ReportParts.h"

#include <algorithm>
#include <functional>

namespace
{
using Texts = DetailBattleCellCCB::Texts;

// height() reserves this much per line and showArmy steps by it, so both follow a change made
// here.
constexpr int lineHeight = 68;
constexpr const char* none = "~";

int countOf(const ValueArray* list)
{
    return list ? list->count() : 0;
}

/** On a tablet the texts are drawn at twice their size. */
void sharpen(std::initializer_list<CCLabelQJ*> labels)
{
    // Twice the font size at half the scale takes up the same room with finer glyphs: 20 becomes
    // 40 at 0.5. The size doubles with each call, so this belongs in init and not in setData,
    // which may run again on the same cell.
    if (!isHD())
        return;
    for (CCLabelQJ* label : labels)
    {
        if (!label)
            continue;
        label->setScale(0.5f);
        label->setFontSize(label->getFontSize() * 2);
    }
}

std::string numberOf(const ValueDict* values, const char* key)
{
    return CC_CMDITOA(values->getInt(key));
}

std::string levelPicture(const std::string& armyId)
{
    // The pictures count from 1: level 0 takes Roman_1.png.
    return CCCommonUtils::format("Roman_%d.png", DetectArmyCell::levelOf(armyId) + 1);
}

std::string soldierPicture(const std::string& armyId)
{
    const auto& soldiers = GlobalData::shared()->armyMap;
    const auto soldier = soldiers.find(armyId);
    // A soldier missing from armyMap still gets a picture, its name built from the "icon" property
    // of its id.
    return soldier == soldiers.end() ? CCCommonUtils::getPropById(armyId, "icon") + "_small.png"
                                     : soldier->second.getHeadIcon();
}

/** The lowest level first, and the last one of each. */
std::vector<ValueDict*> fromBelow(const ValueArray* soldiers)
{
    std::vector<ValueDict*> kinds = recordsOf(soldiers);
    // The stable sort keeps the order of equals, so reversing first puts the later of two equal
    // levels lower. Ids ending in 02, 01, 02 are reversed and then sorted by their last two
    // digits: 01 first, then the second 02, then the first 02.
    std::ranges::reverse(kinds);
    std::ranges::stable_sort(kinds, std::less(),
                             [](const ValueDict* kind) { return kind->getInt("armId") % 100; });
    return kinds;
}

/** From the lowest line up. */
std::vector<Texts> linesOf(const BattleDetailRow& army)
{
    std::vector<Texts> lines;
    // Defences are added first and so end up at the bottom of the list. They have no wounded,
    // hence the "~" in that column.
    for (const ValueDict* lost : recordsOf(army.defences))
    {
        const std::string id = lost->getText("armId");
        lines.push_back({CCCommonUtils::getNameById(id), numberOf(lost, "num"), numberOf(lost, "dead"),
                         numberOf(lost, "kill"), none, "ico" + id + ".png", levelPicture(id)});
    }
    for (const ValueDict* kind : fromBelow(army.soldiers))
    {
        const std::string id = kind->getText("armId");
        lines.push_back({CCCommonUtils::getNameById(id), numberOf(kind, "num"), numberOf(kind, "dead"),
                         numberOf(kind, "kill"), numberOf(kind, "hurt"), soldierPicture(id),
                         levelPicture(id)});
    }
    // Guarded by the same test that lines() counts with. Without a level its level picture stays
    // hidden.
    if (army.hasDragon())
        lines.push_back({"", "1", "0", numberOf(army.dragon, "kill"), "0", "ico107801_small.png"});
    // The pointer alone decides, as in lines(): an empty list still gives a line, with 0 kills. It
    // has no icon, so this is a line that shows its name.
    if (army.generalKills)
    {
        long long kills = 0;
        for (int i = 0; i < army.generalKills->count(); ++i)
            kills += army.generalKills->getInt(i);
        lines.push_back({localText("3000004"), none, none, CC_CMDITOA(kills), none});
    }
    return lines;
}
} // namespace

// The data

bool BattleDetailRow::hasDragon() const
{
    // A record whose three numbers are all 0 counts as no dragon.
    return dragon &&
           (dragon->getInt("dead") != 0 || dragon->getInt("remain") != 0 || dragon->getInt("kill") != 0);
}

int BattleDetailRow::lines() const
{
    // The two conditions add 0 or 1. Three kinds of soldiers, two of defences, a list of generals'
    // kills and a dragon give 3 + 2 + 1 + 1 = 7.
    return countOf(soldiers) + countOf(defences) + (generalKills != nullptr) + hasDragon();
}

int BattleDetailRow::height() const
{
    // Three lines need 68 * 3 + 64 = 268; an army without lines keeps a fixed 200.
    if (isArmy())
        return lines() == 0 ? 200 : lineHeight * lines() + 64;
    return kind == protection ? 130 : 60;
}

// A kind

DetailBattleCellCCB* DetailBattleCellCCB::create(const Texts& texts)
{
    return createWith<DetailBattleCellCCB>(&DetailBattleCellCCB::init, texts);
}

bool DetailBattleCellCCB::init(const Texts& texts)
{
    // Loading the layout binds the members, so it has to come before anything that uses a label.
    loadLayout(this, "DetailArmyCell");
    sharpen({m_nameTxt, m_numTxt, m_lostTxt, m_killTxt, m_hurtTxt});
    m_nameTxt->setString(texts.icon.empty() ? texts.name : "");
    m_numTxt->setString(texts.count);
    m_lostTxt->setString(texts.lost);
    m_killTxt->setString(texts.kills);
    m_hurtTxt->setString(texts.wounded);

    m_levelSprNode->setVisible(!texts.level.empty());
    if (!texts.level.empty())
        m_levelSprNode->addChild(CCLoadSprite::createSprite(texts.level));
    if (!texts.icon.empty())
        m_picHead->addChild(CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(texts.icon), 50));
    return true;
}

bool DetailBattleCellCCB::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_nameTxt, m_numTxt, m_lostTxt, m_killTxt, m_hurtTxt, m_levelSprNode, m_picHead);
}

// A row

MailPlayerCell* MailPlayerCell::create(const BattleDetailRow& row)
{
    return createWith<MailPlayerCell>(&MailPlayerCell::init, row);
}

bool MailPlayerCell::init(const BattleDetailRow& row)
{
    loadLayout(this, "MailBattleResultView");
    sharpen({m_titleText, m_numTxt, m_killTxt, m_hurtTxt, m_lostTxt, m_tipTitleText, m_endTxt});
    setData(row);
    return true;
}

bool MailPlayerCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_titleText, m_playerNameTxt, m_numTxt, m_lostTxt, m_killTxt, m_hurtTxt, m_tipTitleText,
                 m_endTxt, m_cellNode, m_cellTitleNode, m_listNode, m_titleNode, m_tipNode, m_endNode,
                 m_kuangBG, m_atkFlag, m_dftFlag);
}

void MailPlayerCell::setData(const BattleDetailRow& row)
{
    // A cell may be given another row. The old lines go and the visibility of each part is set
    // anew, so that nothing of the former row shows through.
    m_listNode->removeAllChildren();
    m_cellTitleNode->setVisible(row.kind == BattleDetailRow::attackers ||
                                row.kind == BattleDetailRow::defenders);
    m_cellNode->setVisible(row.isArmy());
    m_tipNode->setVisible(row.kind == BattleDetailRow::columns);
    m_endNode->setVisible(row.kind == BattleDetailRow::protection);
    m_atkFlag->setVisible(row.kind == BattleDetailRow::attackingArmy);
    m_dftFlag->setVisible(row.kind == BattleDetailRow::defendingArmy);
    switch (row.kind)
    {
    case BattleDetailRow::columns:
        m_numTxt->setString(localText("114113"));
        m_lostTxt->setString(localText("105544"));
        m_killTxt->setString(localText("105543"));
        m_hurtTxt->setString(localText("105545"));
        m_tipTitleText->setString(localText("114123"));
        break;
    case BattleDetailRow::attackers:
        showTitle("105559", {247, 189, 105});
        break;
    case BattleDetailRow::defenders:
        showTitle("105560", {0, 158, 217});
        break;
    case BattleDetailRow::protection:
        m_endTxt->setString(localText("105151"));
        break;
    // What remains are the two kinds of army.
    default:
        showArmy(row);
    }
}

void MailPlayerCell::showTitle(const char* textId, const Color3B& color)
{
    m_titleText->setString(localText(textId));
    m_titleText->setColor(color);
}

void MailPlayerCell::showArmy(const BattleDetailRow& row)
{
    m_playerNameTxt->setString(plainLine(row.player));
    float y = 0;
    for (const Texts& texts : linesOf(row))
    {
        Node* line = DetailBattleCellCCB::create(texts);
        line->setPosition(0, y);
        m_listNode->addChild(line);
        y += lineHeight;
    }
    // The frame and the title grow by the lines beyond the first. Three lines leave y at 204, so
    // extra is 136, the frame 260 high and the title at 136. With no lines y - 68 would be
    // negative; the limit of 0 keeps the frame at 124.
    const float extra = std::max(y - lineHeight, 0.f);
    m_kuangBG->setContentSize({m_kuangBG->getContentSize().width, extra + 124});
    m_titleNode->setPositionY(extra);
}
