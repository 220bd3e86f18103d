/*
 * Joins language and country of the first locale SDL prefers, or falls back to "en".
 */
#include "engine/Locale.h"

#include <SDL.h>

String engine::deviceLanguage() {
    SDL_Locale* all = SDL_GetPreferredLocales();
    String name = all && all->language ? all->language : "en";
    if (all && all->country) name = name + "_" + all->country;
    SDL_free(all);
    return name;
}
