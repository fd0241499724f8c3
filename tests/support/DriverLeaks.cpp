// What graphics and sound drivers keep until the end of the process is not ours.
extern "C" const char* __lsan_default_suppressions();
extern "C" const char* __lsan_default_suppressions() {
    return "leak:_dri.so\nleak:libEGL\nleak:libGLX\nleak:libgallium\nleak:libLLVM\nleak:libSDL2\nleak:"
           "libdbus\n"
           "leak:libpulse\nleak:libasound\n";
}

// Libraries stay loaded, so that the leak report can still name them.
extern "C" int dlclose(void*);
extern "C" int dlclose(void*) {
    return 0;
}

// A driver's thread-local data may lie where the leak check takes it for something else, and crashes.
extern "C" const char* __asan_default_options();
extern "C" const char* __asan_default_options() {
    return "intercept_tls_get_addr=0";
}
