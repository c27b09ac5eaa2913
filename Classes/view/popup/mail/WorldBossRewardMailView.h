#pragma once

#include "view/popup/PopupBaseView.h"

class MailInfo;

/** The reward for the end of the world boss. */
class WorldBossRewardMailView : public PopupBaseView
{
public:
    static WorldBossRewardMailView* create(MailInfo* mail);
};
