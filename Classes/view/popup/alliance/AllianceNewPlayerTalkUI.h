#pragma once

#include "model/AllianceNewPlayer.h"
#include "view/popup/alliance/AllianceTipNode.h"

/** A newcomer to the alliance, for the player to greet. Null while nobody waits. */
class AllianceNewPlayerTalkUI : public AllianceTipNode
{
public:
    static AllianceNewPlayerTalkUI* create();
    bool init() override;

private:
    void onJoinBtnClick(RefObject* sender, unsigned event) override;
    std::string speaker() const override { return m_newcomer.name; }

    AllianceNewPlayer m_newcomer;
};
