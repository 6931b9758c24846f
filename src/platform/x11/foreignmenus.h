#pragma once

// An open menu of another program may keep the mouse and the keyboard to itself. Then this closes it as the user would,
// by Esc. Nothing else gets the key: not a password prompt, a game or a locked screen.
void closeForeignMenus();
