#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

class CCLabelQJ;
class NineSprite;

/** What the text tips have in common: a message on a ground, and a tap beside it that closes them. */
class TipBase : public PopupBaseView, public LayoutOwner
{
public:
    TipBase();
    ~TipBase() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onClickCloseBtn(RefObject* sender, unsigned event);

protected:
    /** Fills the window with the tip's layout. */
    bool load(const char* layout);
    void setGroundHeight(int height);

    Bound<NineSprite> m_buildBG;
    Bound<CCLabelQJ> m_msgLabel;
};
