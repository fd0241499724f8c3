# Puts files into a room's program, where a function gives their bytes by file name, or nothing for other names:
#     embed_files(config propertiesFile properties/prodConfig_v2.properties …)
# defines  std::string_view poker::config::propertiesFile(std::string_view name);
function(embed_files room function)
    set(labels "")
    set(data "")
    set(cases "")
    set(files "")
    set(sums "")
    foreach(file IN LISTS ARGN)
        cmake_path(ABSOLUTE_PATH file)
        cmake_path(GET file FILENAME name)
        string(MAKE_C_IDENTIFIER "embedded_${room}_${name}" label)
        string(APPEND data "asm(\".pushsection .rodata\\n.global ${label}, ${label}_end\\n${label}:\\n.incbin \\\"${file}\\\"\\n${label}_end:\\n.popsection\");\n")
        string(APPEND labels "extern \"C\" const char ${label}[], ${label}_end[];\n")
        string(APPEND cases "    if (name == \"${name}\") return {${label}, static_cast<std::size_t>(${label}_end - ${label})};\n")
        list(APPEND files ${file})
        file(MD5 ${file} sum)
        string(APPEND sums "// ${name} ${sum}\n")
    endforeach()
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${files})
    set(source ${CMAKE_CURRENT_BINARY_DIR}/${function}.cpp)
    file(CONFIGURE OUTPUT ${source} CONTENT "// ccache doesn't see when an embedded file has changed, but for its sum here:
${sums}#include <string_view>

${data}
${labels}
namespace poker::${room} {
std::string_view ${function}(std::string_view name);
std::string_view ${function}(std::string_view name) {
${cases}    return {};
}
}
" @ONLY)
    set_source_files_properties(${source} PROPERTIES OBJECT_DEPENDS "${files}")
    target_sources(${room} PRIVATE ${source})
endfunction()
