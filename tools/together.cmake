# together(LIST): the compiler takes long to begin with a file, however short that is. So it gets several files of a folder
# at once, which tools/together joins: this puts the joined files into the LIST in their place.
# That goes with files that only register what they have. What a file has for others stands in the header of the same
# name, and a file with a header stays alone.
set(together ${CMAKE_CURRENT_LIST_DIR}/together)
function(together list)
  foreach(file ${${list}})
    cmake_path(GET file PARENT_PATH folder)
    cmake_path(REPLACE_EXTENSION file .h OUTPUT_VARIABLE header)
    file(GLOB headers CONFIGURE_DEPENDS ${folder}/*.h)
    if(header IN_LIST headers)
      continue()
    endif()
    if(NOT folder STREQUAL before OR size GREATER 30000)  # a change compiles all that is in a joined file
      string(REGEX REPLACE ".*/([^/]+)/" "\\1_" joined ${file})
      list(APPEND all ${joined})
      set(before ${folder})
      set(size 0)
    endif()
    file(SIZE ${file} more)
    math(EXPR size "${size} + ${more}")
    list(APPEND in_${joined} ${file})
    list(REMOVE_ITEM ${list} ${file})
  endforeach()
  foreach(joined ${all})
    if(CMAKE_CXX_COMPILER_ID STREQUAL Clang)
      # Here they stay alone, in the same order: ./check also builds with clang, and so finds missing includes.
      list(APPEND ${list} ${in_${joined}})
      continue()
    endif()
    set(output ${CMAKE_CURRENT_BINARY_DIR}/together/${joined})
    add_custom_command(OUTPUT ${output} COMMAND ${together} ${in_${joined}} > ${output} DEPENDS ${in_${joined}} ${together}
                       WORKING_DIRECTORY ${CMAKE_BINARY_DIR} VERBATIM)
    list(APPEND ${list} ${output})
  endforeach()
  set(${list} ${${list}} PARENT_SCOPE)
endfunction()
