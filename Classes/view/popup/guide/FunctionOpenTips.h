#pragma once

#include "view/popup/PopupBaseView.h"

#include <string>

/** Tells that a feature has opened. */
class FunctionOpenTips : public PopupBaseView
{
public:
    static FunctionOpenTips* create(const std::string& functionName);
};
