#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

#include <vector>

class Button;
class CCLabelQJ;
class ListView;
class Sprite;

/**
 * The alliance's shop: those who may stock it for the alliance's points, and every member buys from the stock
 * for his own.
 */
class AllianceShopView : public PopupBaseView, public LayoutOwner
{
public:
    enum Page
    {
        store = 0, // what can be stocked
        bag = 1    // the stock
    };

    /** It opens with the stock, whatever the page and the kind of resource. */
    static AllianceShopView* create(int page, int resource);
    void getData();
    void updateInfo(RefObject* object);
    void refreshPoint(RefObject* object);
    /** Where what was stocked flies to: its middle and size, in world coordinates. */
    Rect getStoreBtnRec() const;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;

private:
    bool init() override;
    bool isListed(int itemId) const;
    void selectPage(int page);
    void onClickStoreBtn(RefObject* sender, unsigned event);
    void onClickBagBtn(RefObject* sender, unsigned event);
    void onHelpBtnClick(RefObject* sender, unsigned event);

    int m_page = bag;
    int m_mainCityLv = 0; // when the shop was opened
    bool m_isFromTop = true;
    std::vector<int> m_shown; // item ids
    CCSafeObject<ListView> m_table;
    Bound<CCLabelQJ> m_titleTxt, m_pointLabel, m_pointNumLabel, m_noMSG;
    Bound<Button> m_storeBtn, m_bagBtn;
    Bound<Sprite> m_alliancePointSpr, m_allianceContributionSpr;
    Bound<Node> m_infoList;
};
