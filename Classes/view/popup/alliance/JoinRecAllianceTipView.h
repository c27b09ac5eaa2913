/*
 * Declares a tip that holds on to its alliance, because the button handlers and applied() need it
 * long after init() has picked it from the shared list.
 */
#pragma once

#include "view/popup/alliance/AllianceTipNode.h"

class AllianceInfo;
class ValueDict;

/** Recommends an alliance on the display. Null without one. */
class JoinRecAllianceTipView : public AllianceTipNode
{
public:
    static JoinRecAllianceTipView* create();
    bool init() override;

private:
    void onJoinBtnClick(RefObject* sender, unsigned event) override;
    void onCloseBtnClick(RefObject* sender, unsigned event) override;
    void applied(ValueDict* params);
    std::string speaker() const override;

    CCSafeObject<AllianceInfo> m_alliance;
};
