# find_batches(RESULT TARGET SOURCES…): answers files that include about a dozen sources each. Compiled like that, all of them
# take a third of the processor time. Who edits a file waits for that one only: what stands in build/alone, a list that
# `build` in tools/setup.sh keeps, stays out of its batch.
#
# In a batch all anonymous namespaces are one, so files that declare the same name at the start of a line are kept apart.
# What still clashes, such as a name that hides one of a header, needs another name.
set(alone_list ${CMAKE_BINARY_DIR}/alone)
if(NOT EXISTS ${alone_list})
  file(TOUCH ${alone_list})
endif()
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${alone_list})

# A number below the limit that depends on the text alone: a new file moves no other one into another batch.
function(choose_number result text limit)
  string(MD5 number "${text}")
  string(SUBSTRING ${number} 0 6 number)
  math(EXPR number "0x${number} % (${limit})")
  set(${result} ${number} PARENT_SCOPE)
endfunction()

function(find_batches result target)
  file(STRINGS ${alone_list} alone)
  # So many batches take the files of small folders. It seldom grows, and doubles then, as that moves nearly all of them.
  list(LENGTH ARGN count)
  set(others_count 1)
  while(count GREATER 150)
    math(EXPR others_count "${others_count} * 2")
    math(EXPR count "${count} / 2")
  endwhile()
  set(found)
  set(batches)
  foreach(source ${ARGN})
    file(RELATIVE_PATH path ${CMAKE_SOURCE_DIR} ${source})
    file(READ ${source} text)
    string(REGEX REPLACE "\n(using )?namespace [^\n]*" "" text "${text}")
    string(REGEX MATCHALL
      "\n(class|struct) [A-Za-z0-9_]+|\n[A-Za-z][^\n(={]*[ &*][A-Za-z0-9_]+( [={]|[({[;])|, [A-Za-z0-9_]+ ="
      names "${text}")
    string(REGEX REPLACE "[^;]*[ &*]([A-Za-z0-9_]+)[^A-Za-z0-9_;]*" "\\1" names "${names}")

    # Files of one folder include the same headers, so they go together. Those of small folders join others, and so do
    # those that clash in their own.
    get_filename_component(folder ${path} DIRECTORY)
    file(GLOB neighbours ${folder}/*.cpp)
    list(LENGTH neighbours neighbours)
    choose_number(number ${path} "${neighbours} / 16 + 1")
    string(REPLACE "/" "-" batch ${folder}-${number})
    choose_number(number ${folder} ${others_count})
    set(others ${target}-others-${number})
    if(neighbours LESS 5)
      set(batch ${others})
    endif()
    set(is_found OFF)
    while(NOT is_found)
      set(is_found ON)
      foreach(name ${names})
        if(DEFINED ${batch}/${name})
          set(is_found OFF)
          set(batch ${others})
          string(APPEND others -)
          break()
        endif()
      endforeach()
    endwhile()
    foreach(name ${names})
      set(${batch}/${name} taken)
    endforeach()

    if(path IN_LIST alone)
      list(APPEND found ${source})
    else()
      list(APPEND batches ${batch})
      string(APPEND includes_of_${batch} "#include \"${path}\"\n")
      set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${source})
    endif()
  endforeach()

  list(REMOVE_DUPLICATES batches)
  foreach(batch ${batches})
    set(file ${CMAKE_BINARY_DIR}/batches/${batch}.cpp)
    file(CONFIGURE OUTPUT ${file} CONTENT "${includes_of_${batch}}" @ONLY)
    # g++ takes what a batch includes for headers, whose anonymous namespaces would be a mistake.
    set_source_files_properties(${file} PROPERTIES
      INCLUDE_DIRECTORIES ${CMAKE_SOURCE_DIR} COMPILE_OPTIONS -Wno-subobject-linkage)
    list(APPEND found ${file})
  endforeach()
  set(${result} ${found} PARENT_SCOPE)
endfunction()
