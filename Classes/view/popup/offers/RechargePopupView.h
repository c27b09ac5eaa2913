#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class GoldExchangeItem;
class ListView;
class NineSprite;

/** The ways to pay for a pack on the channel "norq337". */
class RechargePopupView : public PopupBaseView, public LayoutOwner
{
public:
    static RechargePopupView* create(GoldExchangeItem* pack, const std::string& uid);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const GoldExchangeItem* pack, const std::string& uid);
    void pay(int way);

    std::string m_packId, m_dollar, m_gold; // the server may withdraw the pack
    std::string m_uid;
    double m_lastTap = 0;
    CCSafeObject<ListView> m_table;
    Bound<NineSprite> m_buildBG, m_bg, m_bg1;
    Bound<Node> m_listContainer;
};

/** One of them. */
class Recharge : public TableViewCell
{
public:
    static Recharge* create(const std::string& channel, const std::string& name);
    void setData(const std::string& channel, const std::string& name);
};
