#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"

#include <array>
#include <vector>

class CCLabelQJ;
class Sprite;

/** Three goods of the alliance's shop. A tap buys from the stock, or adds to it. */
class AllianceShopCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    static constexpr int slotCount = 3;

    /** The page is the view's; of the goods it shows its row. */
    static AllianceShopCell* create(int row, int page, const std::vector<int>& goods);
    void setData(int row, int page, const std::vector<int>& goods);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void ccTouchCancelled(Touch* touch, TouchEvent* event) override;

private:
    static constexpr int noItem = -1;
    struct Slot
    {
        int itemId = noItem;
        Bound<CCLabelQJ> nameText, numText, priceText;
        Bound<Node> picNode, hintNode, upnode, downnode;
        Bound<Node> nameBGSpr;
        Bound<Sprite> nunBGSpr, alliancePointSpr, allianceContributionSpr;
    };

    bool init(int row, int page, const std::vector<int>& goods);
    void showGood(Slot& slot);
    static void showPicture(Slot& slot);
    /** The one that has the touch and a good, or null. */
    Slot* slotAt(Touch* touch);
    static void press(Slot& slot, float scale);
    void releaseAll();
    void onClickUseBtn();
    void onClickBuyBtn(const Slot& slot);
    void onBuyAction(RefObject* count);

    std::array<Slot, slotCount> m_slots;
    float m_nameSize = 0; // the layout's; long names are smaller
    int m_page = 0;
    int m_itemId = noItem; // the one that was tapped last
};
