#pragma once

/** Shows the tile on the world map, from any scene; its ring opens once its area has come. */
void goToTileAndOpenIt(int index);
