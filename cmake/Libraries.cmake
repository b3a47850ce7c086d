# Outside libraries, each as the target PkgConfig::<name>. scripts/install-packages installs them.
find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(GTest REQUIRED)

foreach(library IN ITEMS
        cairo
        cpp-httplib
        fmt
        freetype2
        grpc++
        icu-i18n
        icu-uc
        libcurl
        liblz4
        libpng
        librsvg-2.0
        openssl
        sdl2
        theoradec
        theoraenc
        vorbisenc
        vorbisfile
        yaml-0.1
        zlib)
    pkg_check_modules(${library} REQUIRED QUIET IMPORTED_TARGET ${library})
endforeach()
