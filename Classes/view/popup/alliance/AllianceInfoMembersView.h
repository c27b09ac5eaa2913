#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

#include <array>
#include <string>
#include <vector>

class AllianceInfoMember;
class Button;
class CCLabelQJ;
class CommandBase;
class ListView;
class NineSprite;
class Sprite;
class ValueDict;

/** An alliance's members by rank, and for the managers of the own one, who wants to join. */
class AllianceInfoMembersView : public PopupBaseView, public LayoutOwner
{
public:
    enum Mode
    {
        normal = 0,
        inviteToTile = 1 // picks a member, who is to move his city there
    };

    static AllianceInfoMembersView* create(const std::string& allianceId, bool otherAlliance, int mode);
    /** Those who are online first, then the more powerful. */
    static bool compareMember2(const AllianceInfoMember& one, const AllianceInfoMember& other);
    virtual std::string getAllianceId() { return m_allianceId; }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onEnterTransitionDidFinish() override;
    void onExit() override;

private:
    using Records = std::vector<CCSafeObject<AllianceInfoMember>>;
    /** A heading alone, or one or two members. */
    struct Row
    {
        CCSafeObject<AllianceInfoMember> first;
        CCSafeObject<AllianceInfoMember> second;
    };

    bool init(const std::string& allianceId, bool otherAlliance, int mode);
    void addTable();
    void readGroupStates();
    void saveGroupStates();
    void addTitles();
    void addTitle(int rank, const std::string& name);
    bool isManager() const;

    // What the server tells
    CommandBase* membersCommand() const;
    void askForApplicants();
    void onGetAllianceMembers(ValueDict* params);
    void onGetAppAllianceMembers(ValueDict* params);

    // What others tell
    void updateMemberList(RefObject* object);
    void updateShowData(RefObject* tapped);
    void refresh(RefObject* change);
    void changeAllianceLeader(RefObject* change);
    void acceptOnePlayer(RefObject* uid);
    void closeSelf(RefObject* object);

    // The rows
    void generalData();
    void addToRows(AllianceInfoMember* member, bool onlineFirst);
    void resetPosition();
    Size sizeOfRow(int index) const;

    void onHelpClick(RefObject* sender, unsigned event);
    void onApply(RefObject* sender, unsigned event);
    void openJoinAlliance(RefObject* sender, unsigned event);

    Bound<NineSprite> m_background;
    Bound<Node> m_listContainer;
    Bound<Button> m_helpBtn;
    Bound<Node> m_selfNode;
    Bound<Node> m_noAllianeNode;
    Bound<CCLabelQJ> m_noAllianceTip;
    Bound<Button> m_btnJoin;
    Bound<Node> m_introNode;
    Bound<CCLabelQJ> m_titleTxt;
    Bound<Sprite> m_topBar;
    Bound<Node> m_container;

    std::string m_allianceId;
    bool m_otherAlliance = false;
    int m_mode = normal;
    bool m_isFirstLayout = true;
    Records m_members;
    Records m_applicants;
    Records m_titles; // from the leader's on, and then the applicants'
    std::vector<Row> m_rows;
    CCSafeObject<ListView> m_table;

    static inline std::array<int, 6> s_groupStates{1, 1, 1, 1, 1, 1}; // 1 open; in the order of the titles
};
