#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"
#include "view/popup/kingdom/KingdomOffices.h"

class CCLabelQJ;
class CCLabelQJTTF;
class ScrollView;
class ValueDict;

/** The king and the offices below him: what everybody sees, and the king's own panel alike. */
class KingdomRulersView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    ~KingdomRulersView() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

protected:
    KingdomRulersView();
    /** A part of the layout that scrolls, and by how much it is raised for that. */
    struct ScrolledPart
    {
        Bound<Node>& node;
        int raise;
    };

    void addBackground();
    void loadPanel(const char* layout);
    void addScroll(const std::vector<ScrolledPart>& parts, int contentHeight);
    /** With `manage` they open with the king's actions. */
    void addCells(bool manage);

    /** From "officers"; `taken` gets each that the table has. */
    void takeOfficers(const ValueDict* reply,
                      const std::function<void(OfficeInfo& office, const ValueDict* entry)>& taken);
    void showKingdomName(const std::string& name);
    void showKing(const OfficeInfo& king);
    void showPortrait(const std::string& pic);
    void refreshView();
    OfficeInfo* getKing() const;
    void openKingsOffice();
    static void openGifts();

    Offices m_offices;
    Bound<Node> m_viewBg;
    Bound<Node> m_iconNode;
    Bound<Node> m_officalsNode;
    Bound<Node> m_servantNode;
    Bound<Node> m_topNode;
    Bound<CCLabelQJTTF> m_kingTxt;
    Bound<CCLabelQJTTF> m_allianceTxt;
    Bound<CCLabelQJTTF> m_playerTxt;
    Bound<CCLabelQJ> m_officialsTxt1;
    Bound<CCLabelQJ> m_officialsTxt2;
    Bound<Node> m_scNode;
    Bound<Node> m_kingNode;
    Bound<Node> m_oNode;
    Bound<Node> m_sNode;
    Bound<Node> m_giftArea;
};
