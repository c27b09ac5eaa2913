#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <vector>

class CCLabelQJ;
class ListView;
class NineSprite;
class Sprite;

/** A button of the alliance's menu, with what it does. */
class AllianceFunBtnCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    enum Item
    {
        editInformation = 0,
        changeFlag = 1,
        findAlliances = 2,
        showPage = 3,
        rankDonations = 4,
        leave = 7, // or dismiss it
        dragonBattle = 8
    };

    /** The area is that of the list: what has scrolled out of it takes no touch. */
    static AllianceFunBtnCell* create(int item, Node* area);
    void setData(int item, Node* area);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(int item, Node* area);
    bool isOnButton(Touch* touch) const;
    void run();

    // The way out
    void leaveOrDismiss();
    void jieXianAlliance();
    void secondConfirm();
    void checkIfStorage(RefObject* notice);
    void sendChatFirst();
    void exitAlliance();
    void leavelSuccess(RefObject* result);

    int m_item = changeFlag;
    Node* m_area = nullptr; // holds the list, and so this cell
    bool m_asksStorage = false;
    Bound<Node> m_nodeClick1;
    Bound<Node> m_node1;
    Bound<Node> m_btnNode1;
    Bound<CCLabelQJ> m_nameText1;
};

/** What a member may do with his alliance: its settings, leaving it. */
class AllianceFunView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static AllianceFunView* create();
    ~AllianceFunView() override;
    bool init() override;
    void refreshFlag(RefObject* object);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnterTransitionDidFinish() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

private:
    void placeContent();
    void listItems();

    Bound<Node> m_viewBg;
    Bound<Node> m_icon;
    Bound<Sprite> m_modifySpr;
    Bound<Node> m_bottomNode;
    Bound<Node> m_fireNode1;
    Bound<Node> m_fireNode2;
    Bound<Node> m_funList;
    Bound<Node> m_totalContainer;
    Bound<NineSprite> m_downBack;
    Bound<Sprite> m_allianceFlag;
    std::vector<int> m_items;
    CCSafeObject<ListView> m_list;
};
