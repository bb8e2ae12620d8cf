// Sounds and pictures as the headers of stb bring them.
#define STB_IMAGE_WRITE_IMPLEMENTATION
#include <stb/stb_image_write.h>
#include <stb/stb_vorbis.h>
