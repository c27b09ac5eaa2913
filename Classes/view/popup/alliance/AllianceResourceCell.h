#pragma once

#include "view/popup/alliance/ResourceTransferRow.h"

class PlayerInfo;

/** How much of one resource is sent to a member. */
class AllianceResourceCell : public ResourceTransferRow
{
public:
    /** The amount has changed; with the resource's type as a boxed text. */
    static constexpr const char* changed = "msg_update_trade_value";

    static AllianceResourceCell* create(PlayerInfo* receiver, int row);
    void resetData() override;
    int getLoad() const { return getValue() * weight(); }

private:
    bool init(PlayerInfo* receiver, int row);
    int weight() const;
    void sliderMoved(float share) override;
};
