#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"

#include <string>
#include <vector>

class Button;
class CCLabelQJ;
class GoldExchangeItem;
class ListView;
class Sprite;

/** A page of the banner. Month cards and withdrawn packs leave it empty. */
class GoldExchangeAdvertisingCell : public TableViewCell
{
public:
    static GoldExchangeAdvertisingCell* create(GoldExchangeItem* pack);
    void setData(GoldExchangeItem* pack);
    /** Empty without a buy button. */
    virtual Rect getCostBtnRect() { return m_costBtnRect; }
    virtual void setCostBtnRect(const Rect& rect) { m_costBtnRect = rect; }

private:
    bool init(GoldExchangeItem* pack);

    Rect m_costBtnRect;
};

/**
 * The strip above the gold store with the running sale packs, a page each. It turns every ten seconds and
 * goes round: before the first page lies a copy of the last one, behind the last a copy of the first, and
 * from a copy the strip jumps to the page itself.
 */
class GoldExchangeAdvertisingView : public Node, public LayoutOwner, public TouchDelegate
{
public:
    // Notices, without an object, by which the screens above it stop and start the turning
    static constexpr const char* goOnScrolling = "goldexchange.advertising.scroll";
    static constexpr const char* stopScrolling = "goldexchange.advertising.stop.scroll";

    static GoldExchangeAdvertisingView* create();
    bool init() override;
    void refreshView(RefObject* object);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    void generateData();
    void addPageMarks();
    /** Makes the page at the offset the current one. */
    void setButtonState(int offsetX, bool byTouch);
    void showCurrentPack();
    /** The page's offset towards which the content goes, within the ends. */
    int pageNear(float offsetX);
    void onPlayEnterFrame(float seconds);
    void jumpTo(int page);
    void generalDataAgain(float seconds);
    void generalEndDataAgain(float seconds);
    void addButtonLight(bool show);
    void showButtonLight(float seconds);
    void recoverScroll(RefObject* object);
    void stopScroll(RefObject* object);
    void onClickCostBtn(RefObject* sender, unsigned event);

    int pages() const { return static_cast<int>(m_packIds.size()); }

    std::vector<std::string> m_packIds; // a page each, with the copies
    std::string m_currentPack;          // "" for none
    ListView* m_tableView = nullptr;    // a child of the container
    Sprite* m_currentPageMark = nullptr;
    Node* m_lightNode = nullptr;
    bool m_isDragging = false;
    int m_dragStartX = 0;
    int m_firstMarkX = 0;

    Bound<CCLabelQJ> m_getLabel, m_newPriceLabel, m_titleLabel;
    Bound<Node> m_titleNode, m_scrollContainer, m_bgNode, m_pageNode;
    Bound<Button> m_costBtn;
};
