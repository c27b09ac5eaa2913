#pragma once

#include "view/guiExt/PassingNotice.h"

class CCLabelQJ;
class Sprite;

/**
 * The short notice that tells of every small success and failure. Notices come one after the other, each text
 * once. `CCCommonUtils::flyHint` makes nearly all of them.
 */
class FlyHint : public PassingNotice
{
public:
    /**
     * Shows itself as soon as its turn has come. Null while the shell's chat window is open: that shows the
     * notice. The size kind is 1 for a large icon.
     */
    static FlyHint* create(const std::string& icon, const std::string& title, const std::string& content,
                           float duration, float verticalOffset, bool useDefault, int iconSizeKind = 0);

    /** Takes away the one that shows; false when there is none. */
    static bool dismiss();

    const std::string& getContent() const { return m_content; }
    /** Called by the queue. */
    void show();
    void removeSelf(RefObject* object) override;
    /** One that belongs to a mail makes way instead. */
    void removeAllSelf(RefObject* object) override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& icon, const std::string& title, const std::string& content,
              float verticalOffset, bool useDefault, int iconSizeKind);
    void showIcon(const std::string& icon, bool useDefault, float size);

    std::string m_content;
    Bound<CCLabelQJ> m_titleText;
    Bound<CCLabelQJ> m_contentText;
    Bound<Node> m_picContainer;
    Bound<Sprite> m_flyHeadSpr;
};
