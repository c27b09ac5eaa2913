#pragma once

#include "view/popup/PopupBaseView.h"

/** The monsters that come. */
class MonsterAttackUp : public PopupBaseView
{
public:
    static MonsterAttackUp* create();
};
