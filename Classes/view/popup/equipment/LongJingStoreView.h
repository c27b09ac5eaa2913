/*
 * Declares a panel that owns a list of crystal gear and is itself the delegate of the list's rows.
 * They ask it for a description through showTipNode, whereas hideTipNode has nothing to do,
 * because ccTouchBegan puts the tip away.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"
#include "view/popup/equipment/LongJingCell.h"

#include <array>
#include <vector>

class ListView;
class ToolInfo;

/** The crystal gear that the main city's level allows. */
class LongJingStoreView : public PopupBaseView,
                          public LayoutOwner,
                          public TouchDelegate,
                          public LongJingCellDelegate
{
public:
    /** Neither argument changes what it shows. */
    static LongJingStoreView* create(int storeType, int resourceType);
    bool init() override;
    // Collects the items anew and reloads the list, but by the city's level that init has read.
    void updateInfo();

    void showTipNode(int itemId, Touch* touch) override;
    void hideTipNode() override {}

    HudModes hudModes() const override
    {
        return {.opened = HudModes::longJingStore, .gone = HudModes::plainPanel};
    }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

private:
    // Sizes both label arrays and bounds the index into the table of heights in listProperties, so
    // that table has to grow along with it.
    static constexpr int mostProperties = 5;

    void addGround();
    void generateData();
    float listProperties(const ToolInfo& item);
    void placeTip(Touch* touch);
    void onClickHelpBtn(RefObject* sender, unsigned event);

    std::vector<int> m_itemIds; // two to a row
    CCSafeObject<ListView> m_tabView;
    int m_mainCityLv = 0;

    Bound<Node> m_infoList, m_mallNode, m_BGNode, m_desNode, m_valueNode;
    Bound<NineSprite> m_buildBG, m_desbg;
    Bound<CCLabelQJ> m_desName, m_desLv;
    Bound<Sprite> m_desLine1, m_desLine2;
    std::array<Bound<CCLabelQJ>, mostProperties> m_desNums, m_desParas;
};
