#pragma once

#include "view/popup/alliance/ResourceTransferRow.h"
#include "view/popup/alliance/ResourceTransferView.h"

/** How much of one resource is brought into the alliance's warehouse, or taken out. */
class TerritoryWarehouseCell : public ResourceTransferRow
{
public:
    /** The amount has changed; with the resource's type as a boxed text. */
    static constexpr const char* changed = "current_load_change";

    /** With the load that there is room for under either limit; taking out knows no limit but the stock. */
    static TerritoryWarehouseCell* create(int storageLeft, int contentLeft, int row, bool isStore);
    /** The load that is chosen in all rows. */
    void setData(long totalLoad) { m_totalLoad = totalLoad; }
    long getLoad() const;

private:
    bool init(int storageLeft, int contentLeft, int row, bool isStore);
    void sliderMoved(float share) override;
    void chooseToStore(float share);

    bool m_isStore = true;
    int m_maxLoad = 0;
    long m_totalLoad = 0;
};

/** Brings resources from the city into the alliance's warehouse, or back. */
class TerritoryWarehouseView : public ResourceTransferView
{
public:
    static TerritoryWarehouseView* create(int tileIndex, bool isStore);
    void onEnter() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(int tileIndex, bool isStore);
    void requestStored();
    void showStock();
    void showDirection();
    void getPlayerStorageLimit();
    void onDetailCallback(ValueDict* params);
    static void readStored(const ValueDict* params);
    void showAmounts();
    void addRows();
    void updateCurrentLoad(RefObject* type);
    void updateTradeData(bool flash) override;
    void updateInfo() override;
    void chooseAnew() override;
    void showStocks() override;
    void onBtnTradeClick(RefObject* sender, unsigned event) override;

    Bound<Node> m_cityIcon;
    Bound<Node> m_cityIcon1;
    Bound<Node> m_warehouseIcon;
    Bound<Node> m_warehouseIcon1;
    Bound<Node> m_warehouseIcon2;

    bool m_isStore = true;
    int m_tileIndex = 0;
    int m_storageLimit = 0; // for what was brought lately
    int m_contentLimit = 0; // for all that lies there
    long m_currentLoad = 0;
};
