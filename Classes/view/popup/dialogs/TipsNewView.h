#pragma once

#include "view/popup/dialogs/TipBase.h"

#include <string>

/** A tip with a title above a line. Its ground grows with both texts. */
class TipsNewView : public TipBase
{
public:
    /** Font sizes of 0 are the layout's; the alignment is a `HorizontalAlignment`. */
    static TipsNewView* create(const std::string& title, const std::string& message, int alignment,
                               float titleFontSize, float messageFontSize);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& title, const std::string& message, int alignment, float titleFontSize,
              float messageFontSize);

    Bound<CCLabelQJ> m_titleLabel;
    Bound<NineSprite> m_buildBG2; // the line
};
