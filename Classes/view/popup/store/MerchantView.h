#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class ListView;
class MerchantCell;
class MerchantToolInfo;
class Sprite;
class ValueDict;

/** A row with one offer. */
class MerchantTabelCell : public TableViewCell
{
public:
    static MerchantTabelCell* create(int index, Node* touchArea);
    /** With `animate` the rows turn over one after the other. */
    void setData(int index, bool animate);
    void playAnimation();

private:
    bool init(int index, Node* touchArea);

    MerchantCell* m_cell = nullptr; // a child
};

/**
 * The travelling merchant: his offers of the day, and above them the best one, or what he has to say. Other
 * offers cost gold. He leaves when the server's day ends, and comes again with the next.
 */
class MerchantView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static constexpr const char* leave = "msg.tool.merchante.leave";

    static MerchantView* create();
    bool init() override;
    void refreshView(RefObject* object = nullptr);

    HudModes hudModes() const override { return {.opened = HudModes::merchant, .back = HudModes::merchant}; }
    bool paysAtOnce() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    enum Question
    {
        none = 0,
        firstOfDay = 1,
        otherPrice = 2,
        bestIsOnSale = 3
    };

    void makeRoomForCaption();
    TableViewCell* cellOf(int index);

    // The offers
    void getHotItems(bool refresh);
    void refreshTime(ValueDict* params);
    void offersLost(RefObject* result);
    void showRefreshCost();
    void finishAnimation(RefObject* object);
    void endRefreshAnimation();
    void onNewDay(RefObject* seconds);
    void onDataRenewed(RefObject* object);
    void onTimer(float seconds);
    void closeView(RefObject* /*object*/) { closeSelf(); }

    // Above the list
    void showBestOffer(const MerchantToolInfo& best);
    void showBestGoods(const MerchantToolInfo& best);
    void showBestPrice(const MerchantToolInfo& best);
    void talk();
    void setTip(int index);
    void refreshTip();
    void tellNextTipLater();

    // Other offers for gold
    void resetRefreshTip();
    void onRefreshClick(RefObject* sender, unsigned event);
    void onOkRefresh();
    void onTipClick(RefObject* sender, unsigned event);

    ListView* m_tableView = nullptr;
    CCSafeObject<CCLabelQJ> m_tipLabel;
    double m_leaveTime = 0; // in server seconds
    int m_refreshCost = 0;  // 0 is free
    bool m_isLoaded = false;
    bool m_isRequesting = false;
    int m_tipIndex = 0;
    Question m_refreshTipType = none;
    bool m_isRefreshAni = false; // the next reload turns the rows over
    bool m_keepsPlace = false;   // the list, when it is next filled
    int m_finishCount = 0;       // rows that have turned

    Bound<Node> m_infoList, m_timeNode, m_itemNode1, m_desNode, m_receiveGlow;
    Bound<CCLabelQJ> m_lblInfo1, m_timeLeftText, m_lblRefresh, m_lblTitleRefresh, m_desName, m_desLabel;
    Bound<Button> m_btnRefresh;
    Bound<Sprite> m_sprRefresh;
};
