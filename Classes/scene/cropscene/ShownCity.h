#pragma once

class ImperialScene;

/** Null while the city is not what the player sees. */
ImperialScene* shownCity();
