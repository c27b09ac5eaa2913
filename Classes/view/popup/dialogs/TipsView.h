#pragma once

#include "view/popup/dialogs/TipBase.h"

#include <string>

/** The plain tip behind help buttons. Its ground grows with the text. */
class TipsView : public TipBase
{
public:
    /** The alignment is a `HorizontalAlignment`. */
    static TipsView* create(const std::string& text, int alignment);

private:
    bool init(const std::string& text, int alignment);
};
