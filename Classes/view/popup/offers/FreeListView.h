#pragma once

#include "view/popup/PopupBaseView.h"
#include "view/popup/offers/PackContents.h"

#include <string>

class BitmapLabel;
class Button;
class ValueArray;

/** A row of what a purchase brought. */
class RechargeLargeCell : public PackRow
{
public:
    static RechargeLargeCell* create(int id, int count, int kind);
};

/** What a purchase brought. */
class FreeListView : public PopupBaseView, public LayoutOwner
{
public:
    /** A pack of the store. */
    static FreeListView* create(int packId);
    /** What the server has drawn, and the gold. */
    static FreeListView* create(ValueArray* rewards, const std::string& gold);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onClickCollectBtn(RefObject* sender, unsigned event);

private:
    bool initWithPack(int packId);
    bool initWithRewards(ValueArray* rewards, const std::string& gold);
    bool initView();
    void showGoods(const std::string& gold, const std::vector<PackEntry>& entries);

    ScrollView* m_scrollView = nullptr; // a child of the list's node
    Bound<Button> m_okBtn;
    Bound<Node> m_infoList;
    Bound<BitmapLabel> m_goldNumText, m_goldTitleText;
};
