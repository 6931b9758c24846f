#pragma once

class QWidget;

// Lets Tab go through the widgets as they lie in their layouts, since they are made, and moved into other ones, in any
// order. Tells screen readers which label belongs to a field.
void orderFocus(QWidget *window);
