/*
 * Lets a senior moderator appoint others and look through those already appointed. The popup owns
 * the input boxes, the player last found and the two scrolling lists. A ServerCell gets the popup
 * passed in when its kingdom is chosen and sends the answer to getDataBack, which is public for
 * that reason. ModeratedPlayer is a plain helper and not a node: its owner passes layout names on
 * to it through bind and then calls show.
 */
#pragma once

#include "engine/control/TableViewCell.h"
#include "model/PlayerInfo.h"
#include "model/ServerListInfo.h"
#include "view/popup/settings/ModeratorPanel.h"

#include <string>

class Button;
class CCLabelQJ;
class EditBox;
class ListView;
class NineSprite;
class ScrollView;
class ValueDict;

/** A player as moderators see him. */
class ModeratedPlayer
{
public:
    /* Returns whether the name belonged to one of its fields, so that the owner can try elsewhere
       if not. */
    bool bind(MemberBindings&& bindings);
    /* Needs the fields bound already, and may be called again for another player. */
    void show(const PlayerInfo& player);

private:
    Bound<Node> m_head;
    Bound<CCLabelQJ> m_searchNameText;
    Bound<CCLabelQJ> m_serverTxt;
    Bound<CCLabelQJ> m_levelTxt;
    Bound<CCLabelQJ> m_expTxt;
    Bound<NineSprite> m_expBar;
};

/** A senior moderator names others, and looks up those of each kingdom. */
class MODManagerPopUpView : public ModeratorPanel
{
public:
    /** 0 names moderators, 1 lists them. */
    static MODManagerPopUpView* create(int tab);
    MODManagerPopUpView();
    ~MODManagerPopUpView() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    /** The moderators of a kingdom. */
    void getDataBack(ValueDict* reply);

private:
    bool init(int tab);
    static EditBox* addBox(Node* holder);
    void addKingdoms();
    void showTab(int tab);
    bool checkServerAndName() const;
    /* The kingdom as a number, where 0 is treated as none typed. */
    int typedKingdom() const;
    void searchBack(ValueDict* reply);
    void onClickSearch(RefObject* sender, unsigned event);
    void onClickAssignment(RefObject* sender, unsigned event);
    void onAddClick(RefObject* sender, unsigned event);
    void onListClick(RefObject* sender, unsigned event);

    /* Neither tab at first, so that the first showTab does its full work. */
    int m_tabIndex = -1;
    /* True until the first kingdom's moderators have been asked for without a tap. */
    bool m_autoLoadFirst = true;
    /* The answer to the latest search, null before the first; the assignment button takes the
       kingdom and uid from here, not from the boxes. */
    CCSafeObject<PlayerInfo> m_searchInfo;
    ModeratedPlayer m_found;
    CCSafeObject<ListView> m_serverTableView;
    CCSafeObject<ScrollView> m_modScrollView;
    CCSafeObject<EditBox> m_nameEditBox;
    CCSafeObject<EditBox> m_kingdomEditBox;
    Bound<Node> m_listContainer;
    Bound<Node> m_modContainer;
    Bound<CCLabelQJ> m_kingdomText;
    Bound<CCLabelQJ> m_nameText;
    Bound<CCLabelQJ> m_nameHintText;
    Bound<Node> m_kingdomInputNode;
    Bound<Node> m_nameInputNode;
    Bound<Node> m_infoNode;
    Bound<Button> m_assignmentBtn;
    Bound<Button> m_addBtn;
    Bound<Button> m_listBtn;
    Bound<Node> m_tabNode1;
    Bound<Node> m_tabNode2;
};

/** A kingdom to choose. */
class ServerCell : public TableViewCell
{
public:
    static ServerCell* create(const ServerListInfo& kingdom);
    /* Also sets the button by the current selection, so a cell is right as soon as it is filled. */
    void setData(const ServerListInfo& kingdom);
    /** Asks for its moderators, whom the popup then shows. */
    void getData(MODManagerPopUpView* popup);

private:
    bool init(const ServerListInfo& kingdom);
    /* The parameter is there for the notice, which calls this with an object; direct calls pass
       null. */
    void resetBtnState(RefObject* unused);

    /* Compared with ModController's m_selectedServerId to tell whether this kingdom is the
       selected one. */
    int m_id = 0;
    CCSafeObject<Button> m_serverBtn;
};

/** A moderator of the list. */
class MODCell : public Node, public LayoutOwner
{
public:
    static MODCell* create(const PlayerInfo& player);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const PlayerInfo& player);

    ModeratedPlayer m_player;
};
