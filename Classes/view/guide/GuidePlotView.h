#pragma once

#include "Ext/Bindings.h"

#include <string>

class CCLabelQJ;
class LayerColor;
class NineSprite;

/** A line that explains what happens. The one at the end of the first battle comes and goes by itself. */
class GuidePlotView : public Node, public LayoutOwner
{
public:
    static constexpr const char* endOfBattle = "3070710";

    static GuidePlotView* create(const std::string& plotId);
    void refreshView();
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& plotId);
    void playEndOfBattle();
    void guideToNext();
    void guideBattleEnd();

    std::string m_plotId; // and its text's
    Bound<CCLabelQJ> m_contentText;
    Bound<NineSprite> m_bg;
    Bound<LayerColor> m_colorLayer;
};
