#pragma once

class QWidget;

// Lets Tab go through the widgets as they lie in their layouts. They are made, and moved into other ones, in any order.
void orderFocus(QWidget *window);
