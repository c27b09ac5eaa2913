#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class CCLabelQJ;
class CCLabelQJTTF;
class Draft;
class EditBox;

/**
 * What a celebrity says of himself. He edits it here, others have it translated. It lies in his profile, not
 * on the popup stack, and goes by itself.
 */
class QJSupermanTip : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    enum Type
    {
        othersEmpty = 0,
        others = 1,
        ownEmpty = 2,
        own = 3
    };
    /** A notice with the description and its translation. */
    static constexpr const char* translated = "superManDes";

    static QJSupermanTip* create(int type, const std::string& description);
    virtual bool getistranslated() { return m_isTranslated; }
    virtual void setistranslated(bool translated) { m_isTranslated = translated; }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool initData(int type, const std::string& description);
    void showTranslation(bool shown);
    void translateBack(RefObject* texts);
    void onEditClick(RefObject* sender, unsigned event);
    void onSaveClick(RefObject* sender, unsigned event);

    std::string m_description;
    std::string m_translation;
    bool m_isTranslated = false;
    CCSafeObject<EditBox> m_editBox; // while he edits
    Draft* m_draft = nullptr;        // its child

    Bound<Node> m_bgNode;
    Bound<Node> m_subNode;
    Bound<CCLabelQJ> m_infoLb;
    Bound<Node> m_btnNode;
    Bound<Button> m_editBtn;
    Bound<Button> m_saveBtn;
    Bound<CCLabelQJTTF> m_editLb;
    Bound<Node> m_editNode;
    Bound<Node> m_translateSp;
    Bound<Node> m_lineSp;
};
