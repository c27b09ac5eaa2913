/*
 * Describes a row of a battle's details as plain data, with the two cells that draw it. A
 * MailPlayerCell takes a row and shows the parts that fit its kind; for an army it fills its list
 * with one DetailBattleCellCCB per line. The row works out its own height, so this can be asked
 * before a cell exists.
 */
#pragma once

#include "Ext/Bindings.h"
#include "Ext/BoundLabel.h"
#include "engine/control/TableViewCell.h"

#include <string>
#include <vector>

class CCLabelQJ;
class NineSprite;
class ValueArray;
class ValueDict;

/** A row of a battle's details. The lists are the mail's. */
struct BattleDetailRow
{
    // One list mixes column names, the headings of both sides, their armies and a closing text;
    // MailPlayerCell::setData switches on this.
    enum Kind
    {
        columns,
        attackers,
        attackingArmy,
        defenders,
        defendingArmy,
        protection
    };

    bool isArmy() const { return kind == attackingArmy || kind == defendingArmy; }
    bool hasDragon() const;
    int lines() const;
    int height() const;

    // It has no default, so whoever builds a row must set it.
    Kind kind;
    std::string player = {};
    // Plain pointers keep nothing alive: the mail has to outlive the row. Null means there is
    // nothing of that sort, and adds no line.
    const ValueArray* soldiers = nullptr;
    const ValueArray* defences = nullptr;     // what was lost of them
    const ValueArray* generalKills = nullptr; // only a moderator gets to see them
    const ValueDict* dragon = nullptr;
};

/** The losses of one kind. */
class DetailBattleCellCCB : public Node, public LayoutOwner
{
public:
    struct Texts
    {
        std::string name; // shown in place of a picture
        std::string count;
        std::string lost;
        std::string kills;
        std::string wounded;
        std::string icon = {};
        // Left empty, the node for the level is hidden.
        std::string level = {};
    };

    static DetailBattleCellCCB* create(const Texts& texts);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const Texts& texts);

    Bound<CCLabelQJ> m_nameTxt;
    Bound<CCLabelQJ> m_numTxt;
    Bound<CCLabelQJ> m_lostTxt;
    Bound<CCLabelQJ> m_killTxt;
    Bound<CCLabelQJ> m_hurtTxt;
    Bound<Node> m_levelSprNode;
    Bound<Node> m_picHead;
};

class MailPlayerCell : public TableViewCell, public LayoutOwner
{
public:
    static MailPlayerCell* create(const BattleDetailRow& row);
    // Can be called again to reuse the cell for another row.
    void setData(const BattleDetailRow& row);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const BattleDetailRow& row);
    void showArmy(const BattleDetailRow& row);
    void showTitle(const char* textId, const Color3B& color);

    Bound<CCLabelQJ> m_titleText;
    BoundLabel m_playerNameTxt;
    Bound<CCLabelQJ> m_numTxt;
    Bound<CCLabelQJ> m_lostTxt;
    Bound<CCLabelQJ> m_killTxt;
    Bound<CCLabelQJ> m_hurtTxt;
    Bound<CCLabelQJ> m_tipTitleText;
    Bound<CCLabelQJ> m_endTxt;
    Bound<Node> m_cellNode;
    Bound<Node> m_cellTitleNode;
    Bound<Node> m_listNode;
    Bound<Node> m_titleNode;
    Bound<Node> m_tipNode;
    Bound<Node> m_endNode;
    Bound<NineSprite> m_kuangBG;
    Bound<Node> m_atkFlag;
    Bound<Node> m_dftFlag;
};
