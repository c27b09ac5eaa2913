#pragma once

#include "Ext/Bindings.h"
#include "engine/node/Node.h"
#include "model/MailInfo.h"

#include <string>
#include <vector>

class Button;
class CCLabelQJ;
class CCLabelQJTTF;
class NineSprite;
class SystemLabel;
class Touch;

enum class BattleSide
{
    attacker,
    defender
};

/** Who fought on that side; an empty record where the report names nobody. */
ValueDict* battleUser(const MailInfo* mail, BattleSide side);

/** A bonus that one side had. */
struct BattleReportWarEffect
{
    std::string name;
    float value = 0;
    int show = 0;       // 0: in percent
    int mail_order = 0; // the greater one comes first
};

/** A cell in one of the two columns of a battle report. */
class BattleColumnCell : public Node, public LayoutOwner
{
public:
    /** 'l' or 'r'. It is fitted to that half of the window when the reader has slid in. */
    void setTitleBackScale(char side);

protected:
    virtual void delaySacle(float seconds) = 0;
    /** From the middle of the window to this column's edge. */
    void spanHalfWindow(Node* strip) const;

    float m_facing = 1; // -1 on the right
};

/** One side of a battle: who, where, and what it cost. */
class PlayerInfoCell : public BattleColumnCell
{
public:
    static PlayerInfoCell* create(MailInfo* mail, BattleSide side);
    void cellTouch(Touch* touch);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(MailInfo* mail, BattleSide side);
    void showPlayer();
    void showNpc(const std::string& npcId);
    void addShowTeamInfo();
    void delaySacle(float seconds) override;
    bool isPlayer() const;
    void playHeadClick();

    CCSafeObject<MailInfo> m_mail;
    CCSafeObject<ValueDict> m_user;
    bool m_isAttacker = false;
    Bound<SystemLabel> m_nameText;
    Bound<CCLabelQJ> m_posText;
    Bound<CCLabelQJ> m_powerText;
    Bound<CCLabelQJ> m_killText;
    Bound<CCLabelQJ> m_killNumText;
    Bound<CCLabelQJ> m_loseText;
    Bound<CCLabelQJ> m_loseNumText;
    Bound<CCLabelQJ> m_woundedText;
    Bound<CCLabelQJ> m_woundedNumText;
    Bound<CCLabelQJ> m_surplusText;
    Bound<CCLabelQJ> m_surplusNumText;
    Bound<CCLabelQJ> m_trapLossTxt;
    Bound<CCLabelQJ> m_trapLossNum;
    Bound<Node> m_playerNode;
    Bound<Node> m_picNode;
    Bound<Node> m_bossNode;
    Bound<Node> m_bossPic;
    Bound<CCLabelQJ> m_bossPos;
    Bound<CCLabelQJ> m_bossDesc;
    Bound<CCLabelQJ> m_bossNumTxt;
    Bound<NineSprite> m_expBar;
    Bound<Node> m_posBG;
    Bound<Node> m_iconBtn;
    Bound<NineSprite> m_BackSprite;
    Bound<NineSprite> m_backGround;
};

/** The bonuses of one side, the first one lowest. */
class PlayerEffectCell : public BattleColumnCell
{
public:
    static PlayerEffectCell* create(const std::vector<BattleReportWarEffect>& effects);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::vector<BattleReportWarEffect>& effects);
    /** Gives the height at which the next row begins. */
    float createContent(const std::string& name, const std::string& value, float y);
    void delaySacle(float seconds) override;

    Bound<NineSprite> m_sprTitleBG;
    Bound<CCLabelQJ> m_nameText;
    Bound<Node> m_nodeList;
};

/** One side of the monsters' attack on a player. */
class MonsterInfoCell : public Node, public LayoutOwner
{
public:
    static MonsterInfoCell* create(MailInfo* mail, BattleSide side);
    /** Whether it was on the coordinates. */
    bool cellTouch(Touch* touch);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(MailInfo* mail, BattleSide side);
    void showPicture(const ValueDict* user);
    void showMonsters(const MailInfo* mail);
    void showDefender(const MailInfo* mail);

    int m_pointId = 0;
    Bound<CCLabelQJTTF> m_title;
    Bound<CCLabelQJ> m_posText;
    Bound<CCLabelQJ> m_txt1;
    Bound<CCLabelQJ> m_txt2;
    Bound<CCLabelQJ> m_txt3;
    Bound<CCLabelQJ> m_txtv1;
    Bound<CCLabelQJ> m_txtv2;
    Bound<CCLabelQJ> m_txtv3;
    Bound<CCLabelQJ> m_txtTip;
    Bound<NineSprite> m_bg;
    Bound<Node> m_picNode;
    Bound<Node> m_posBG;
};
