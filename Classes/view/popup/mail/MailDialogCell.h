#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "model/MailDialogInfo.h"
#include "model/MailInfo.h"

#include <string>

class Button;
class CCLabelQJ;
class CCLabelQJTTF;
class NineSprite;
class Sprite;

/** A message in its bubble: the player's own on the right, others' on the left with their translation. */
class MailDialogCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    /** The type of the row that stands for older messages. */
    static constexpr int loadMore = 3;
    static constexpr int loadMoreTag = 10001;

    static MailDialogCell* create(MailDialogInfo* message, MailInfo* thread, int index);
    void setData(MailDialogInfo* message, MailInfo* thread, int index);
    static bool isOwn(const MailDialogInfo* message);
    /** Of the text, and of its translation if that is higher. */
    static int textHeight(const MailDialogInfo* message);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    /** One side's part of the layout; the second pair of grounds is for a state that is not in use. */
    struct Side
    {
        Bound<Node> cellnode, headNode;
        Bound<NineSprite> headBGSpr, cellBGSpr, cellBGSprOther;
        Bound<Sprite> cellBGSprArrow, cellBGSprArrowOther;
        Bound<CCLabelQJTTF> contentText;
    };

    bool init(MailDialogInfo* message, MailInfo* thread, int index);
    void showOwnMessage();
    void showOthersMessage();
    void setCellStatus(bool isAlternative);
    void showHead(Side& side, const std::string& pic, const std::string& uid, int picVer);
    int showText(Side& side);
    void showTranslation(bool isTranslated);
    static bool checkSameLangBySystem(const std::string& code);
    void onTranslateClick(RefObject* sender, unsigned event);

    CCSafeObject<MailDialogInfo> m_dialogInfo;
    CCSafeObject<MailInfo> m_mailInfo;
    bool m_translationShown = false;
    CCSafeObject<CCLabelQJ> m_loadMoreLabel;
    Side m_own, m_other;
    Bound<Node> m_totalNode, m_timeNode, m_translateNode2, m_langNode2;
    Bound<Button> m_deleteBtn[2];
    Bound<CCLabelQJ> m_timeText1, m_translateLabel2;
};
