/*
 * Declares a popup whose two pages, materials and equipment, share one list: the chosen page is
 * kept in m_listType, its rows in m_data and the widget in m_tabView. Nodes of the layout arrive
 * through the two binding overrides, and touches through the two ccTouch overrides.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"
#include "view/popup/equipment/EquipmentBagCell.h"

#include <string>
#include <vector>

// Forward declarations are enough, as these classes serve here just as template arguments; code
// that uses the members needs the full headers.
class Button;
class CCLabelQJ;
class ListView;
class NineSprite;

/** The bag of equipment and materials, a page each. */
class EquipmentBagView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static constexpr const char* openedFromWorkshop = "setFromWorkshop"; // an int, above 0 for yes

    static EquipmentBagView* create(bool fromWorkshop);
    void refreshView();
    void refreashData(RefObject* object);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    // Overloads the base's init with an argument of its own, so creation has to go through
    // create(bool).
    virtual bool init(bool fromWorkshop);
    void stretch();
    void addWall();
    void addFire();

    void setRefreshView(RefObject* object);
    void setFromWorkshop(RefObject* answer);
    void generateData();
    std::vector<std::string> listMaterials() const;
    std::vector<std::string> listEquipment() const;
    void choosePage(EquipmentBagCell::Page page);
    void onClickMateBtn(RefObject* sender, unsigned event);
    void onClickEquiBtn(RefObject* sender, unsigned event);
    void onClickHelpBtn(RefObject* sender, unsigned event);

    std::vector<EquipmentBagCell::Row> m_data;
    CCSafeObject<ListView> m_tabView;
    // The page a new view starts with, before choosePage is first called.
    EquipmentBagCell::Page m_listType = EquipmentBagCell::materials;
    bool m_hasEntered = false;
    bool m_fromWorkshop = false;

    Bound<Node> m_BGNode, m_infoList, m_fireNode1, m_fireNode2;
    Bound<NineSprite> m_buildBG, m_bg2;
    Bound<Button> m_mateBtn, m_equiBtn, m_helpBtn;
    Bound<CCLabelQJ> m_mateBtnTxt, m_equiBtnTxt;
};
