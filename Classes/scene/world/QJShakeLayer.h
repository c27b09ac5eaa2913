#pragma once

#include "view/popup/PopupBaseView.h"

/** Shows the monster that a shake of the phone has found. */
class QJShakeLayer : public PopupBaseView
{
};
