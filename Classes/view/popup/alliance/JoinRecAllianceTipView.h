#pragma once

#include "view/popup/alliance/AllianceTipNode.h"

class AllianceInfo;

/** Recommends an alliance on the display. Null without one. */
class JoinRecAllianceTipView : public AllianceTipNode
{
public:
    static JoinRecAllianceTipView* create();
    bool init() override;

private:
    void onJoinBtnClick(RefObject* sender, unsigned event) override;
    void onCloseBtnClick(RefObject* sender, unsigned event) override;
    std::string speaker() const override;

    CCSafeObject<AllianceInfo> m_alliance;
};
