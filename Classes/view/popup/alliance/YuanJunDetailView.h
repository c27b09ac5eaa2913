/*
 * Declares a popup that lists reinforcements and the row it shows for one of them. The view owns
 * the troop objects and does the requests, while a row only displays its troops and reports taps
 * by notices that carry a uuid. Both hold the same object, so a flag the view flips is what the
 * row reads at the next reload.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "model/YuanJunInfo.h"
#include "view/popup/PopupBaseView.h"

#include <string>
#include <vector>

class Button;
class CCLabelQJ;
class ListView;
class NineSprite;

/** One member's reinforcement. A tap shows its soldiers, and the button that sends them home. */
class YuanJunDetailCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    // Notices with the uuid of the reinforcement
    static constexpr const char* tapped = "msg_yuan_jun_cell_click";
    // Posted after the button has been disabled; the view then sends the request and removes the
    // row.
    static constexpr const char* sentHome = "msg_remove_one_yuan_jun_cell";

    static YuanJunDetailCell* create(YuanJunInfo* troops);
    void setData(YuanJunInfo* troops);
    // Needs no cell, so the list can ask for the size of rows that have not been created.
    static Size sizeFor(const YuanJunInfo* troops);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(YuanJunInfo* troops);
    void showPicture();
    void showSoldiers();
    void onSendHomeClick(RefObject* sender, unsigned event);

    CCSafeObject<YuanJunInfo> m_troops;
    Bound<Node> m_icon;
    Bound<NineSprite> m_bg;
    Bound<Node> m_clickNode;
    Bound<CCLabelQJ> m_playerName;
    Bound<CCLabelQJ> m_powerTxt;
    Bound<CCLabelQJ> m_numTxt;
    Bound<Node> m_arrow;
    Bound<Button> m_sendHomeBtn;
    Bound<Node> m_soldierNode;
    // Moved to the same point as m_soldierNode, up when the row opens and back to 0 when it
    // closes.
    Bound<Node> m_moveNode;
};

/** The reinforcements in the player's city. */
class YuanJunDetailView : public PopupBaseView, public LayoutOwner
{
public:
    static YuanJunDetailView* create();
    ~YuanJunDetailView() override;
    bool init() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    static int findRoom();
    // The result belongs to m_troops and is null for an unknown uuid.
    YuanJunInfo* find(RefObject* uuid) const;
    void askForTroops(RefObject* result);
    void getServerData(ValueDict* params);
    void cellClick(RefObject* uuid);
    void sendHome(RefObject* uuid);

    Bound<NineSprite> m_viewBg;
    Bound<CCLabelQJ> m_numTxt;
    Bound<Node> m_infoList;
    Bound<CCLabelQJ> m_tip;
    // In the order of the rows: a cell's index is the index here, so a reload must follow a
    // change.
    std::vector<CCSafeObject<YuanJunInfo>> m_troops;
    int m_total = 0; // of the soldiers
    // How many soldiers fit, worked out once in init; 0 without an embassy.
    int m_room = 0;
    CCSafeObject<ListView> m_list;
};
