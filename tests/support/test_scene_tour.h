#pragma once

// The test scene, until its window is closed. Without a window it plays a few steps by itself and saves a picture of
// each under out/. The result is the program's.
int PlayTestScene();
