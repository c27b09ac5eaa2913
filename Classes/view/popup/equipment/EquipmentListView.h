#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

#include <string>
#include <vector>

class ListView;
class NineSprite;

/** What can be forged for a site: all up to the player's level, and the next ones above it. */
class EquipmentListView : public PopupBaseView, public LayoutOwner
{
public:
    /** Another choice of rows: a dictionary with "weapId" and "mateId", both keys of the `SelTipView`. */
    static constexpr const char* chooseRows = "equip.sel.data.refresh";

    static EquipmentListView* create(int site);
    Node* getGuideNode(const std::string& key) override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;
    void onExit() override;

private:
    bool init(int site);
    void addSides();
    std::vector<int> SelEquipmentsByPlayerLv() const;
    void moveTutorialPieceUp();
    bool isInForging(int index) const;
    void refreshData(RefObject* data);

    Bound<Node> m_infoList;
    Bound<NineSprite> m_buildBG;
    Bound<Node> m_bgNode;
    CCSafeObject<ListView> m_tabView;
    std::vector<int> m_equipIds;
    int m_site = 0;
    int m_siteKey = 0; // of the last choice, as the next
    int m_mateId = 0;
};
