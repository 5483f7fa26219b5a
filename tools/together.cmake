# together(LIST): the compiler needs half a second to begin with a file, however short that is. So it gets six files of a
# folder at once, which tools/together joins: this puts the joined files into the LIST in their place.
# That goes with files that only register what they have. What a file has for others stands in the header of the same
# name, and a file with a header stays alone.
set(together ${CMAKE_CURRENT_LIST_DIR}/together)
function(together list)
  foreach(file ${${list}})
    cmake_path(REPLACE_EXTENSION file .h OUTPUT_VARIABLE header)
    if(NOT EXISTS ${header})
      list(REMOVE_ITEM ${list} ${file})
      cmake_path(GET file PARENT_PATH folder)
      cmake_path(GET folder FILENAME folder)
      cmake_path(RELATIVE_PATH file BASE_DIRECTORY ${CMAKE_BINARY_DIR})  # so that ccache knows it in every work tree
      list(APPEND folders ${folder})
      list(APPEND files_${folder} ${file})
    endif()
  endforeach()
  list(REMOVE_DUPLICATES folders)
  foreach(folder ${folders})
    set(number 0)
    while(files_${folder})
      list(SUBLIST files_${folder} 0 6 some)
      list(REMOVE_ITEM files_${folder} ${some})
      math(EXPR number "${number} + 1")
      set(joined ${CMAKE_CURRENT_BINARY_DIR}/together/${folder}_${number}.cpp)
      add_custom_command(OUTPUT ${joined} COMMAND ${together} ${some} > ${joined} DEPENDS ${some} ${together}
                         WORKING_DIRECTORY ${CMAKE_BINARY_DIR} VERBATIM)
      list(APPEND ${list} ${joined})
    endwhile()
  endforeach()
  set(${list} ${${list}} PARENT_SCOPE)
endfunction()
