#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"

#include <array>
#include <string>

class Button;
class CCLabelQJ;
class Sprite;
class ToolInfo;
class WaitInterface;

/** The lengths in which the bag differs between telephones and pads. */
struct BagMeasures
{
    static const BagMeasures& get();

    int slots;                // in a row
    float layoutWindowHeight; // a higher window makes the list higher
    float rowWidth, closedHeight, openHeight;
    float roomBelow; // that a row needs to open
    float closedSlotsY, openSlotsY;
    float iconSize, frameStep, arrowStep;
    Size description, descriptionBesideButton;
};

/** A row of the bag's slots, with the description and the use button of the selected one. */
class StoreBagCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    /** An array of the row's text and the slot that opens, -1 when it closes. */
    static constexpr const char* showDescription = "store.bag.show.des";
    static constexpr int noItem = -1;

    /** The row is its item ids, "11:12:". Only touches within the list count. */
    static StoreBagCell* create(const std::string& row, Node* list);
    ~StoreBagCell() override;
    void setData(const std::string& row);
    /** -1 closes the description. */
    void showDesByIndex(int slot);
    /** Null when no slot is selected. */
    Node* getCurPicNode() const;
    /** Hides the selected slot's icon and tells where on the screen it was. */
    void playUseEffect(Point& place);
    Node* getFirstSlot() const;
    Node* getUseButton() const;
    /** A finger that moves farther has scrolled. */
    static constexpr float tapLimit = 10;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    struct Slot
    {
        int itemId = noItem;
        Bound<Node> item, picture, ground, newMark;
        Bound<CCLabelQJ> count;
    };
    static constexpr int noSlot = -99;
    // Types of items
    static constexpr int tokenType = 0; // exchanged in the event that it names
    static constexpr int partType = 13;

    bool init(const std::string& row, Node* list);
    void fillSlot(Slot& slot);
    void describeSelected();
    ToolInfo& tool() const;

    // Using
    void onClickUseBtnClick(RefObject* sender, unsigned event);
    void ask();
    void sureToUseTool();
    void onUseTool();
    void usePlainly();
    void offerBoost(int buildType);
    void onBoostBuild();
    void waitForPicked(RefObject* object);
    void showWait();
    void removeWait();

    std::array<Slot, 5> m_slots; // the last is for pads
    Bound<Node> m_itemsNode, m_desNode, m_itemBg, m_selectSpr, m_arrowSpr;
    Bound<CCLabelQJ> m_nameLabel, m_desLabel;
    Bound<Button> m_useBtn, m_useAllBtn;
    Node* m_list = nullptr; // holds the row
    std::string m_row;
    int m_selectedSlot = noSlot;
    /** Stays when the row is laid out anew: a question about the item may be open. */
    int m_itemId = 0;
    int m_boostBuildKey = 0;
    bool m_isTouchInList = false;
    CCSafeObject<WaitInterface> m_wait;
};

/** The mark on an item that the player has not seen yet. */
class StoreBagEffect : public Node, public LayoutOwner
{
public:
    static StoreBagEffect* create();
    bool init() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    Bound<Sprite> m_sprNewIcon, m_sprNewIcon1;
};
