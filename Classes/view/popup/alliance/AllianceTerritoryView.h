#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/WaitSign.h"

#include <vector>

class AllianceTerritoryInfo;
class Button;
class CCLabelQJ;
class ListView;
class TableViewCell;
class ValueDict;

/** The alliance's buildings on the world map, and the places for more; a row for each kind opens to show
 * them. */
class AllianceTerritoryView : public PopupBaseView, public LayoutOwner
{
public:
    /** The tile is where a building that he places begins; `fromTile` when the player has tapped it. */
    static AllianceTerritoryView* create(unsigned tileIndex, bool fromTile);
    /** Opened from no tile: what is placed begins at the player's city. */
    static AllianceTerritoryView* createAtCity();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;

private:
    using Entries = std::vector<CCSafeObject<AllianceTerritoryInfo>>;
    enum Kind // of the rows
    {
        fortresses,
        superMines,
        turrets,
        warehouses,
        banners,
        kindCount
    };

    bool init(unsigned tileIndex, bool fromTile);
    void addList();

    // What there is
    void updateInfo(RefObject* data);
    void sortBuildings(const ValueDict* reply);
    /** After the last fortress or turret. */
    void addLockedPlaces(Kind kind, int count);
    void addMinePlaces();
    /** For a kind of which the alliance has one. */
    void addSinglePlace(Kind kind, const std::string& name);
    CCSafeObject<AllianceTerritoryInfo> createPlace(Kind kind, const std::string& name) const;

    // The rows
    static int getOpenKind();
    const Entries& getEntries(int kind) const { return m_entries[kind]; }
    Size getRowSize(int kind) const;
    TableViewCell* createRow(int kind);
    void refresh(RefObject* kind);
    void removeLoadingAni(RefObject* = nullptr);
    void onTipBtnClick(RefObject* sender, unsigned event);

    unsigned m_tileIndex = 0;
    bool m_fromTile = false;
    int m_shownKinds = 0; // none before the reply
    bool m_fortressReady = false;
    Entries m_entries[kindCount];
    CCSafeObject<ListView> m_tableView;
    WaitSign m_loading;
    Bound<CCLabelQJ> m_titleTxt;
    Bound<Node> m_infoList;
    Bound<Node> m_bgNode;
    Bound<Button> m_tipBtn;
};
