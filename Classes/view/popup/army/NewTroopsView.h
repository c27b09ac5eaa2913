#pragma once

#include "Ext/Bindings.h"
#include "engine/control/ScrollView.h"
#include "view/popup/PopupBaseView.h"

#include <string>
#include <vector>

class CCLabelQJ;

// The parts of the list hang down from their position.

/** A kind of soldier or trap, with the number at home. */
class NewTroopsCell : public Node, public LayoutOwner
{
public:
    static NewTroopsCell* create(const std::string& armyId);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& armyId);

    Bound<Node> m_iconNode;
    Bound<CCLabelQJ> m_numLabel;
    Bound<CCLabelQJ> m_levelLabel;
};

class NewTroopsArmyTitle : public Node, public LayoutOwner
{
public:
    static NewTroopsArmyTitle* create();
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init() override;
    void onDetailsClick(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_armyLabel;
    Bound<CCLabelQJ> m_armyNum;
    Bound<CCLabelQJ> m_marchLabel;
    Bound<CCLabelQJ> m_marchNum;
    Bound<CCLabelQJ> m_woundedLabel;
    Bound<CCLabelQJ> m_woundedNum;
    Bound<CCLabelQJ> m_foodSpdLabel;
    Bound<CCLabelQJ> m_foodSpd;
    Bound<CCLabelQJ> m_myTroopLabel;
};

class NewTroopsTrapTitle : public Node, public LayoutOwner
{
public:
    static NewTroopsTrapTitle* create();
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init() override;

    Bound<CCLabelQJ> m_trapLabel;
    Bound<CCLabelQJ> m_trapNum;
    Bound<CCLabelQJ> m_tipLabel;
};

/** The soldiers at home by their line and the traps by their tier, as they were when it was opened. */
class NewTroopsView : public PopupBaseView, public LayoutOwner, public ScrollViewDelegate
{
public:
    static NewTroopsView* create();
    void refreshView(RefObject* unused);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void scrollViewDidScroll(ScrollView* view) override;

private:
    using Group = std::vector<std::string>;

    bool init() override;
    /** From `y` down, with lines between them; gives the y below them. */
    int addGroups(const std::vector<Group>& groups, int y, int moreBelowLine);
    void addAt(Node* node, float x, int y);

    Bound<Node> m_listNode;
    CCSafeObject<ScrollView> m_scrollView;
    CCSafeObject<Node> m_contentNode;
};
