#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"

class AllianceInfoMember;
class CCLabelQJ;
class CCLabelQJTTF;
class Sprite;

/** A row of the list of members: the heading of a rank, the leader, or one or two members. */
class AllianceInfoMembersCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    /** A heading was tapped: a dictionary with its "rank". */
    static constexpr const char* titleTapped = "alliance_rank_title_click";

    static AllianceInfoMembersCell* create(int mode);
    void bind(AllianceInfoMember* first, AllianceInfoMember* second);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(int mode);
    void showTitle();
    void showLeader();
    void showPair(AllianceInfoMember* second);
    void addFrame(const char* picture, float y);
    void addMember(AllianceInfoMember* member, const Point& place, float scale);
    void addGlow();

    int m_mode = 0;
    CCSafeObject<AllianceInfoMember> m_first;
    Bound<Node> m_infoNode;
    Bound<Node> m_rankNode;
    Bound<CCLabelQJTTF> m_titleTxt;
    Bound<CCLabelQJ> m_numTxt;
    Bound<Sprite> m_bg;
    Bound<Node> m_arrow;
    Bound<Node> m_rankIcon;
    Bound<Node> m_rankSpr;
    Bound<Node> m_btnNode;
};

/** A member. A tap offers what the player may do with him, or invites him to move his city. */
class AllianceOneMembersCell : public Node, public LayoutOwner, public TouchDelegate
{
public:
    static AllianceOneMembersCell* create(int mode);
    void setData(AllianceInfoMember* member);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(int mode);
    void showFlags();
    void showPresence();
    void inviteTeleport();

    int m_mode = 0;
    CCSafeObject<AllianceInfoMember> m_member;
    Bound<Node> m_headIcon;
    Bound<CCLabelQJTTF> m_nameTxt;
    Bound<CCLabelQJ> m_powerTxt;
    Bound<CCLabelQJ> m_powerValue;
    Bound<CCLabelQJ> m_offLineTime;
    Bound<Sprite> m_titleFlag;
    Bound<Sprite> m_flagBg;
    Bound<Node> m_onLineBg;
    Bound<Node> m_clickNode1;
    Bound<Node> m_clickNode2;
};

/** The power of a player in a list, bright while he is there. */
void showPower(const AllianceInfoMember* member, CCLabelQJ* caption, CCLabelQJ* value);
/** Some languages have a font of their own for the caption. */
void useCaptionFont(CCLabelQJ* caption);
