#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "model/ServerInfo.h"

class CCLabelQJ;

/** A server that the player can choose, and his level there. The next start of the game goes to it. */
class ServerListCell : public TableViewCell, public LayoutOwner
{
public:
    static ServerListCell* create(int index, const ServerInfo& info);
    void setInfo(int index, const ServerInfo& info);
    /** For a list that reuses its cells. */
    void setData(int index, const ServerInfo& info) { setInfo(index, info); }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(int index, const ServerInfo& info);
    void onBtnClick(RefObject* sender, unsigned event);
    void leaveForChosen();

    ServerInfo m_info;
    ServerInfo m_chosen; // the list may use the row for another server by then
    Bound<CCLabelQJ> m_ipText;
    Bound<CCLabelQJ> m_levelText;
};
