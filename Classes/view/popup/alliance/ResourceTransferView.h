#pragma once

#include "Ext/Bindings.h"
#include "Ext/BoundLabel.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <array>
#include <functional>
#include <vector>

enum class MarchMethodType;
class Button;
class CCLabelQJ;
class ResourceTransferRow;
class ScrollView;
class ValueDict;

/**
 * A march that only carries resources. The player chooses how much of each in a row; above the button stand
 * what there is at either end, the way's time, and two lines of its own for each kind of transport.
 */
class ResourceTransferView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

protected:
    static constexpr int kinds = 4; // of resources

    ResourceTransferView();
    ~ResourceTransferView() override;

    // For `init`
    bool initFrame();
    /** Covers what a castle of that level at the other end does not take. */
    void showOpenKinds(int otherLevel);
    /** In place of the rows that there are: one for each resource that the player's level allows. */
    void setRows(const std::function<ResourceTransferRow*(int row)>& create);

    /** Shows the two lines, and whether the button can be pressed; or flashes a line at its limit. */
    virtual void updateTradeData(bool flash) = 0;
    static void flashLine(const Bound<CCLabelQJ>& line);
    /** Goes on while the view is open. */
    virtual void showStocks() = 0;
    /** The finger is on a row's slider: the list stays where it is. */
    void holdList();

    virtual void onBtnTradeClick(RefObject* sender, unsigned event) = 0;
    void sendMarch(int point, MarchMethodType method, int resourceMode);
    /** It is on its way: leads to the map. */
    virtual void tradeSuccess(ValueDict* params);
    virtual void updateInfo() = 0;
    /** Nothing is chosen, and the amounts at both ends are shown as they are by now. */
    virtual void chooseAnew();

    Bound<CCLabelQJ> m_rateTxt;
    Bound<CCLabelQJ> m_loadTxt;
    Bound<CCLabelQJ> m_infoTxt;
    Bound<CCLabelQJ> m_timeTxt;
    Bound<CCLabelQJ> m_cityNameTxt;
    BoundLabel m_tradePlayerTxt;
    Bound<Button> m_btnTrade;
    Bound<Node> m_infoList;
    // By row
    std::array<Bound<CCLabelQJ>, kinds> m_stocks;
    std::array<Bound<CCLabelQJ>, kinds> m_received;
    std::vector<ResourceTransferRow*> m_cells; // children

private:
    static int countRows();
    void fillScrollView();
    void updateChangeStatus(float seconds);
    void onDataRenewed(RefObject* object);

    Bound<Node> m_viewBg;
    Bound<Node> m_ironNode;
    Bound<Node> m_stoneNode;
    Bound<Node> m_ironTradeNode;
    Bound<Node> m_stoneTradeNode;
    Bound<Node> m_coverNode1;
    Bound<Node> m_coverNode2;
    Bound<Node> m_funNode1;
    Bound<Node> m_funNode2;
    Bound<Node> m_buttomNode;
    Bound<Node> m_scrollNode;
    CCSafeObject<ScrollView> m_scrollView;
    bool m_isSending = false;
};
