#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <set>
#include <string>
#include <vector>

class AllianceInfoMember;
class Button;
class CCLabelQJ;
class EditBox;
class ListView;
class ValueDict;

/** Picks a player: to invite, to appoint, to give something to, or to write to. */
class AllianceInviteView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    enum Purpose
    {
        invite = 0,
        appoint = 1,   // with the office's id, which alone decides
        kingsGift = 2, // the texts are the gift's id and the id of its name
        recipient = 3, // of a mail
        giftPack = 4   // the first text is the pack's id
    };
    /** What the list and its cells share. */
    struct Choice
    {
        int office = 0;
        int purpose = invite;
        std::string first;
        std::string second;
    };

    // Notices
    static constexpr const char* invited = "msg_remove_one_invite_data"; // his uid
    static constexpr const char* refreshList = "msg_refresh_invite_data";

    static AllianceInviteView* create(int office, int purpose, const std::string& first,
                                      const std::string& second);
    /** Where the player came from: 2 is the gold store. */
    virtual int getBackTo() { return m_backTo; }
    virtual void setBackTo(int backTo) { m_backTo = backTo; }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onEnterTransitionDidFinish() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(int office, int purpose, const std::string& first, const std::string& second);
    void addTable();
    void addSearchBox();
    void readAlliance();
    void showTitle();
    void askFirst();
    /** The kingdom's players are searched, not those without an alliance. */
    bool searchesKingdom() const;
    bool skipsSelf() const;

    void search(int page, void (AllianceInviteView::*take)(ValueDict*));
    void callMore();
    void beginList(ValueDict* params);
    void updateData(ValueDict* params);
    void getAllianceMemberData(ValueDict* params);
    void add(const ValueDict* entry);
    void searchFailed(RefObject* result);
    void refresh(RefObject* object);
    void removeOneData(RefObject* uid);

    void onSearchClick(RefObject* sender, unsigned event);
    void onInviteClick(RefObject* sender, unsigned event);
    void inviteFun();

    Bound<Node> m_viewBg;
    Bound<Node> m_infoList;
    Bound<Button> m_inviteBtn;
    Bound<Button> m_searchBtn;
    Bound<Node> m_searchNode;
    Bound<Node> m_inviteNode;
    Bound<CCLabelQJ> m_goldTxt;
    Bound<CCLabelQJ> m_titleTxt;
    Bound<CCLabelQJ> m_moreTxt;
    Bound<CCLabelQJ> m_tipTxt;
    Bound<Node> m_waitNode;
    Bound<Node> m_container;

    Choice m_choice;
    std::string m_allianceId; // whose members are shown first
    std::string m_searchLanguage = "en";
    std::string m_searchKey;       // of the last search
    std::set<std::string> m_taken; // of all pages of the list, also who has been invited since
    int m_total = 0;               // of all players, without a name
    int m_found = 0;               // by all pages of the search
    bool m_isAsking = false;
    bool m_isFirstLoad = true;
    std::vector<CCSafeObject<AllianceInfoMember>> m_players;
    CCSafeObject<ListView> m_table;
    CCSafeObject<EditBox> m_editBox;
    int m_backTo = 0;
};
