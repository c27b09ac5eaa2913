#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

#include <string>

class Button;
class CCLabelQJ;
class InputFieldMultiLine;
class Sprite;

/** Renames the player, with a rename item or for gold. The server looks at each name as it is typed. */
class ChangeNickNameView : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    static ChangeNickNameView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init() override;
    void addField();
    void showPrice(RefObject* object);

    // Whether the name will do. All lengths are in bytes.
    void chechNameFun(float seconds);
    void checkSuccess(RefObject* result);
    void onInputFieldCloseEvent(RefObject* object);
    void showLeft(int bytes);
    void showVerdict(const char* refusal);

    void onOkBtnClick(RefObject* sender, unsigned event);
    void onOKCostGold();
    void rename();
    void resetBtnState(RefObject* object);

    Bound<Button> m_okBtn;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<CCLabelQJ> m_msgLabel;
    Bound<Node> m_nameNode;
    Bound<Node> m_nameOkNode;
    Bound<Node> m_bg;
    Bound<CCLabelQJ> m_btnText;
    Bound<CCLabelQJ> m_goldNum;
    Bound<Sprite> m_goldIcon;
    InputFieldMultiLine* m_field = nullptr; // a child
    std::string m_sentName;
    bool m_isTaken = false;
    bool m_isRenaming = false; // until the server has answered
    int m_byteLimit = 0;
};
