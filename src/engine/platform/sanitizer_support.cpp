#ifdef __SANITIZE_ADDRESS__

// The graphics driver keeps a few tables for as long as the process lives. Once it is unloaded nothing points
// at them any more, and the leak check would report them; so in this build no library is ever unloaded.
extern "C" __attribute__((visibility("default"))) int dlclose(void*) {
    return 0;
}

#endif
