/*
 * Gathers the text of a node tree into one string and checks it for expected labels. A hidden node
 * hides its whole subtree, and a label ends the descent.
 */
#pragma once

#include "engine/node/Node.h"
#include "engine/node/Protocols.h"

#include <gtest/gtest.h>
#include <string>
#include <vector>

/** The texts that a node shows, each between bars. */
inline std::string textsOf(Node* node)
{
    if (!node->isVisible())
        return "";
    if (const auto* label = dynamic_cast<LabelProtocol*>(node))
        return std::string("|") + label->getString() + "|";
    std::string texts;
    for (Node* child : node->getChildren())
        texts += textsOf(child);
    return texts;
}

/* The bars make only a whole label match: "1" is not found in "|10|". Each missing text is
   reported on its own, since EXPECT lets the loop go on. */
inline void expectTexts(Node* view, const std::vector<std::string>& texts)
{
    const std::string shown = textsOf(view);
    for (const std::string& text : texts)
        EXPECT_NE(shown.find("|" + text + "|"), std::string::npos) << text << " in " << shown;
}
