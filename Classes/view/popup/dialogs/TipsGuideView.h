#pragma once

#include "view/popup/dialogs/TipBase.h"

#include <string>

/** A tip of the tutorial, at a height of its own. The screen stays bright, and any tap closes it. */
class TipsGuideView : public TipBase
{
public:
    /** Height 0 is the middle of the window; the alignment is a `HorizontalAlignment`. */
    static TipsGuideView* create(const std::string& text, float y, int alignment);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& text, float y, int alignment);

    Bound<Node> m_totalNode;
};
