#pragma once

#include "view/popup/ArcPopupBaseView.h"

/** The workshop for materials. */
class ToolCreateView : public ArcPopupBaseView
{
public:
    static ToolCreateView* create();
};
