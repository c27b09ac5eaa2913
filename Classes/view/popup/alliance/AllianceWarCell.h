#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"

#include <array>
#include <vector>

class AllianceTeamInfo;
class CCLabelQJ;
class CCLabelQJTTF;
class Sprite;
class ValueArray;
struct Color3B;

/** A player or monster among the heads of a side, or the sign of a free place. */
class AllianceWarHeadCell : public Node, public LayoutOwner
{
public:
    static constexpr const char* freePlace = "icon_hospital.png";

    static AllianceWarHeadCell* create(const std::string& pic, const std::string& uid, int picVer);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onExit() override;

private:
    bool init(const std::string& pic, const std::string& uid, int picVer);

    Bound<Node> m_iconNode;
    Bound<Node> m_bg;
};

/**
 * A war in the alliance's list: two sides for a single march, rows of heads for a rally, or the defence of a
 * building that is being torn down. A tap on a place leads there, one on a rally to its details.
 */
class AllianceWarCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    static AllianceWarCell* create(AllianceTeamInfo* info);
    void setData(AllianceTeamInfo* info);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    struct Side
    {
        std::string uid;
        std::string name; // with the alliance's tag
        std::string pic;
        int picVer = 0;
        int tile = 0;
    };
    struct Head
    {
        std::string pic;
        std::string uid;
        int picVer = 0;
    };
    using Heads = std::vector<Head>;

    bool init(AllianceTeamInfo* info);
    bool isRally() const;
    bool isTerritory() const;
    /** An enemy tears the building down. */
    bool isDefence() const;
    /** Of a building whose state nobody has told. */
    bool isBlank() const;
    bool weAttack() const;
    bool isOfMonsters() const;
    Side attacker() const;
    Side target() const;

    void showDefence();
    void showSides();
    void showTarget();
    void addCastle();
    void showSingle();
    void showPerson(size_t position, const Side& side, bool isTarget);
    void showRally();

    Heads ralliedHeads() const;
    Heads defenderHeads() const;
    static Heads headsOf(const ValueArray* troops);
    /** Five at most. With room for more, the last of them is a free place. */
    static Heads withFreePlace(Heads heads, bool hasRoom, bool isShownBehind);
    static void addHeads(Node* row, const Heads& heads, bool inOneRow = false);

    void startCountdown();
    void updateTime(float seconds);
    void showTime(CCLabelQJ* status, CCLabelQJ* time, const char* text, double seconds);
    void goTo(int tile, Node* place);
    void goToWorld();
    void playScaleAniEnd();

    CCSafeObject<AllianceTeamInfo> m_info;
    CCSafeObject<Node> m_ccbNode;
    bool m_waitPending = false;              // the rally was gathering when it was shown
    CCSafeObject<AllianceTeamInfo> m_tapped; // while its place lights up, the list may go on
    int m_gotoIndex = 0;
    bool m_moved = false;
    bool m_secondPosTapped = false;

    Bound<Node> m_clickNode;
    Bound<Node> m_downNode;

    // A single march: the own side, and the other
    Bound<Node> m_signNode;
    Bound<Node> m_sAttNode;
    Bound<Node> m_sDefNode;
    std::array<Bound<Node>, 2> m_head;
    std::array<Bound<Sprite>, 2> m_signSpr;
    Bound<CCLabelQJ> m_sStatusTxt;
    Bound<CCLabelQJ> m_sTitleTxt;
    Bound<CCLabelQJ> m_sTimeTxt;
    Bound<CCLabelQJTTF> m_sTxt1;
    Bound<CCLabelQJTTF> m_sTxt2;
    Bound<CCLabelQJ> m_sTxt3;
    Bound<CCLabelQJ> m_sTxt4;
    std::array<Bound<Node>, 4> m_signClick; // of these the second and the fourth are the sides' places

    // A rally
    Bound<Node> m_teamNode2;
    Bound<Node> m_posNode2;
    Bound<CCLabelQJ> m_teamTitleTxt;
    Bound<CCLabelQJ> m_teamStatusTxt;
    Bound<CCLabelQJ> m_teamTimeTxt;
    Bound<CCLabelQJ> m_targetTitle;
    Bound<CCLabelQJ> m_teamTargetPosTxt1;
    Bound<CCLabelQJ> m_teamTargetTxt;
    Bound<Node> m_cityIconNode;
    std::array<Bound<Sprite>, 2> m_teamAction;
    Bound<CCLabelQJTTF> m_teamTxt1;
    Bound<CCLabelQJ> m_teamTxt2;
    Bound<CCLabelQJTTF> m_teamTxt3;
    Bound<CCLabelQJ> m_teamTxt4;
    std::array<Bound<Node>, 2> m_teamHeadNode;
    Bound<Node> m_teamAttNode;
    Bound<Node> m_teamDefNode;
    Bound<Node> m_teamAttNode2;
    Bound<Node> m_teamDefNode2;

    // The defence of a building
    Bound<Node> m_territoryNode;
    Bound<CCLabelQJ> m_tTargetTxt;
    Bound<CCLabelQJ> m_tCoordTxt;
    Bound<CCLabelQJ> m_tNameTxt;
    Bound<Node> m_tHeadNode2;
    Bound<Node> m_tPicNode;
    Bound<CCLabelQJ> m_tNumTxt;
    Bound<CCLabelQJ> m_tTitleTxt;
    Bound<CCLabelQJ> m_tStatusTxt;
    Bound<CCLabelQJ> m_tTimeTxt;
    Bound<Node> m_tPosNode;
};
