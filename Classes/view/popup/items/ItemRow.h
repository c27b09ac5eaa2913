#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "view/shapes/WaitSign.h"

#include <string>

class Button;
class CCLabelQJ;
class ToolInfo;
class VoidCallback;

/**
 * What the rows of the item lists share: an item with a Use button while the player holds it and its price
 * while he does not, and the purchase of an item that is used as soon as it is there.
 */
class ItemRow : public TableViewCell, public LayoutOwner
{
public:
    int getItemId() const { return m_itemId; }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onExit() override;

protected:
    static int heldOf(int itemId);

    void loadLayout(const char* name);
    /** Empties the row for that item; 0 for a row that shows something else. */
    void reset(int itemId);
    void showItem(float iconSize);
    void showBuyArea(bool shown);
    void showUseButton(bool shown);
    /** After a use: an item that has run out is offered for gold, or leaves the list. */
    void offerWhenUsedUp();
    int getPrice() const { return static_cast<int>(m_price); }
    /** "Do you want to buy this item?", with its price. */
    void askToBuy(VoidCallback* onYes);

    /** At the press of a button: behind the question that follows, the row may be given another item. */
    void choose() { m_chosenId = m_itemId; }
    /** The chosen item, unless it can't be used now. `source` names the view for the statistics. A wait sign
     * goes when it fails. */
    void buyToUse(int count, const char* source);
    /** The row may show another item by now, or have left its list. */
    virtual void onBought(int itemId, int count) = 0;
    void waitOver(Node* list);
    /** Sends the use, and waits over the list if it went out. */
    void useAndWait(int itemId, int count, Node* list);

    Bound<Button> m_useBtn;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<CCLabelQJ> m_desLabel;
    Bound<CCLabelQJ> m_des2Label;
    Bound<CCLabelQJ> m_numLabel;
    Bound<Node> m_picNode;
    Bound<Node> m_lockNode;
    Bound<Node> m_buyNode;
    Bound<Button> m_buyBtn;
    Bound<CCLabelQJ> m_btnMsgLabel;
    Bound<CCLabelQJ> m_inBtnGoldNum;
    WaitSign m_waitInterface;
    int m_itemId = 0;
    int m_chosenId = 0;
    float m_price = 0; // gold for one

private:
    void purchaseSucceeded();
    void purchaseEnded(RefObject* itemId);
    void endWait(RefObject* object);

    int m_orderedId = 0;
    int m_orderedCount = 0;
    bool m_isBuying = false;
};
