#pragma once

#include "view/popup/PopupBaseView.h"

/** Finds, joins and founds alliances. */
class JoinAllianceView : public PopupBaseView
{
public:
    static JoinAllianceView* create(int unused);
};
