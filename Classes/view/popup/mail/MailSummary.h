#pragma once

#include "engine/draw/Sprite.h"

#include <string>

class MailInfo;

// What the rows tell of a mail. The mail box and the list of a folder tell some kinds apart.

enum class MailPlace : bool
{
    box,
    folder
};

/**
 * Fills the holder with a line or two, or with a row of icons and numbers. The result goes in place of the
 * sender, unless it is empty. A battle's title is told anew in the mail itself.
 */
std::string showMailSummary(Node* holder, MailInfo* mail, const Color3B& color, MailPlace place);

/** The sender's portrait, or the picture of the mail's kind. */
void showMailPicture(Node* holder, const MailInfo* mail, MailPlace place);

/** The first letters and "...", unless hardly more would be left out. */
std::string shortened(const std::string& text, int letters);
