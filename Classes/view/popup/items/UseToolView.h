#pragma once

#include "view/popup/PopupBaseView.h"

#include <string>

class ValueDict;

/** The few items that serve one purpose, such as "march.cancel", and their use with those parameters. */
class UseToolView : public PopupBaseView
{
public:
    static UseToolView* create(const std::string& mode, ValueDict* params, const std::string& title);
};
