#include "snipper/snipper.h"
