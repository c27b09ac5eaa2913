#pragma once

/** What this build was made from, as developers see it on the loading scene and in the console. */
constexpr const char* buildRevision = "Revision: 6668";
