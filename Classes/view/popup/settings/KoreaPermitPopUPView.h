#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

#include <string>
#include <vector>

class Button;
class CCLabelQJ;
class ListView;

/** Asks for consent to the terms and to the use of personal data. Nobody gets past it without both. */
class KoreaPermitPopUPView : public PopupBaseView, public LayoutOwner
{
public:
    /** The second and the fourth text show nowhere. */
    static KoreaPermitPopUPView* create(const std::string& title, const std::string& text,
                                        const std::vector<std::string>& terms, const std::string& buttonText,
                                        const std::vector<std::string>& policy);

    void onExit() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(const std::string& title, const std::vector<std::string>& terms,
              const std::vector<std::string>& policy);
    void onBtn1Click(RefObject* sender, unsigned event);
    void onBtn2Click(RefObject* sender, unsigned event);
    bool checkPermit() const { return m_acceptsTerms && m_acceptsPolicy; }
    void doPermit();

    bool m_acceptsTerms = false;
    bool m_acceptsPolicy = false;
    Bound<CCLabelQJ> m_title;
    Bound<CCLabelQJ> m_title1;
    Bound<CCLabelQJ> m_title2;
    Bound<Node> m_viewContainer1;
    Bound<Node> m_viewContainer2;
    Bound<Button> m_btn1;
    Bound<Button> m_btn2;
};

/**
 * A long text of many paragraphs, which are measured little by little while the reader comes near the end of
 * what is there.
 */
class KoreaTextTab : public Node
{
public:
    static KoreaTextTab* create(const std::vector<std::string>& paragraphs, Node* container);
    KoreaTextTab();
    ~KoreaTextTab() override;

private:
    bool init(const std::vector<std::string>& paragraphs, Node* container);
    void update(float seconds) override;

    std::vector<std::string> m_paragraphs;
    std::vector<int> m_heights;
    CCSafeObject<ListView> m_tableView;
};
