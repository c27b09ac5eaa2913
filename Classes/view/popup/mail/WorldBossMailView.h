#pragma once

#include "view/popup/PopupBaseView.h"

class MailInfo;

/** The report of an attack on the world boss. */
class WorldBossMailView : public PopupBaseView
{
public:
    static WorldBossMailView* create(MailInfo* mail);
};
