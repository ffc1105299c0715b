# compile_in_batches(TARGET): up to 16 of its sources at once. When all is new that takes a third of the processor time;
# a changed file takes longer than alone.
#
# In a batch all anonymous namespaces are one, so files that declare the same name at the start of a line are kept apart.
# What still clashes, such as a name that hides one of a header, needs another name.
function(compile_in_batches target)
  set_target_properties(${target} PROPERTIES UNITY_BUILD ON UNITY_BUILD_MODE GROUP)
  # g++ takes what a batch includes for headers, whose anonymous namespaces would be a mistake.
  target_compile_options(${target} PRIVATE -Wno-subobject-linkage)

  get_target_property(sources ${target} SOURCES)
  set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${sources})
  foreach(source ${sources})
    file(READ ${source} text)
    string(REGEX REPLACE "\n(using )?namespace [^\n]*" "" text "${text}")
    string(REGEX MATCHALL
      "\n(class|struct) [A-Za-z0-9_]+|\n[A-Za-z][^\n(={]*[ &*][A-Za-z0-9_]+( [={]|[({[;])|, [A-Za-z0-9_]+ ="
      names "${text}")
    string(REGEX REPLACE "[^;]*[ &*]([A-Za-z0-9_]+)[^A-Za-z0-9_;]*" "\\1" names "${names}")

    # After those of all earlier files with one of these names.
    set(batch 1)
    foreach(name ${names})
      if(after_${name} GREATER batch)
        set(batch ${after_${name}})
      endif()
    endforeach()
    while(size_of_${batch} EQUAL 16)
      math(EXPR batch "${batch} + 1")
    endwhile()

    set_source_files_properties(${source} PROPERTIES UNITY_GROUP ${batch})
    math(EXPR size_of_${batch} "${size_of_${batch}} + 1")
    foreach(name ${names})
      math(EXPR after_${name} "${batch} + 1")
    endforeach()
  endforeach()
endfunction()
