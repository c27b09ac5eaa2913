#pragma once

#include "Ext/Bindings.h"
#include "engine/base/WeakNode.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"

#include <array>
#include <string>
#include <vector>

class Button;
class CCLabelQJ;
class NineSprite;
class Sprite;

/** A row of the equipment bag: four slots, or five on a pad. A tap opens what can be done with the entry. */
class EquipmentBagCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    enum Page
    {
        equipment = 0,
        materials = 1
    };
    /**
     * The id of a material, the uuid of a piece, or pieces that are only material: their id, their count and
     * that of the next quality, "1000130_2_1". Slots without an entry stay empty.
     */
    using Row = std::vector<std::string>;

    static int slotCount();
    /** What was tapped last, in all rows. */
    static std::string s_selectedEntry;

    /** Takes only touches in the list node. */
    static EquipmentBagCell* create(const Row& row, Page page, Node* listNode);
    void setData(const Row& row, Page page, Node* listNode);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    struct Slot
    {
        Bound<Node> itemNode, picNode, mateNode;
        Bound<CCLabelQJ> numLabel;
        Bound<Sprite> picBG, barBG, combineMark, wornMark;
    };
    bool init(const Row& row, Page page, Node* listNode);
    void showEntry(const Slot& slot, const std::string& entry);
    void showMaterial(const Slot& slot, int itemId);
    void showPieces(const Slot& slot, int itemId, int count);
    static void addPicture(const Slot& slot, int quality, Sprite* icon);
    static void showCount(const Slot& slot, int count, int colour);

    void showDesByIndex(int index) { refreshItemData(index); }
    void refreshItemData(int index);
    void openMaterial(int itemId);
    void openEquipment(const std::string& entry);
    void onClickCrtBtn(RefObject* sender, unsigned event);

    static constexpr int noSlot = -99;
    static constexpr int mostSlots = 5;

    Row m_items;
    Page m_listType = materials;
    int m_selectedIndex = noSlot;
    WeakNode m_listNode;

    std::array<Slot, mostSlots> m_slots;
    Bound<Node> m_itemsNode, m_desNode, m_equipNode, m_mateNode;
    Bound<Sprite> m_selectSpr, m_arrowSpr;
    Bound<NineSprite> m_itemBg;
    Bound<CCLabelQJ> m_nameLabel, m_desLabel, m_nameMateLabel;
    Bound<Button> m_crtBtn;
};
