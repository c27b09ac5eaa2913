/*
 * Gives the text tips their window, closing and ground size; a subclass calls load first in its
 * init, then fills the labels and sets the height.
 */
#include "view/popup/dialogs/TipBase.h"

#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"

TipBase::TipBase() = default;
TipBase::~TipBase() = default;

bool TipBase::load(const char* layout)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadLayout(this, layout, Director::shared()->getWinSize());
    // The callback holds this tip's bare pointer, so it must not outlive the tip. A subclass may
    // replace it after load.
    setModelLayerTouchCallback(
        [this](Touch* touch)
        {
            if (!isTouchInside(m_buildBG, touch))
                onClickCloseBtn(nullptr, 0);
        });
    return true;
}

bool TipBase::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_buildBG, m_msgLabel);
}

void TipBase::onClickCloseBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}

void TipBase::setGroundHeight(int height)
{
    // The width stays the layout's.
    m_buildBG->setContentSize({m_buildBG->getContentSize().width, static_cast<float>(height)});
}
