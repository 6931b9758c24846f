// Leak reports can name the code of a library only while it is loaded.
extern "C" int dlclose(void *) { return 0; }
