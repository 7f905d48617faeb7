// Smooths the steps of slanted edges: where brightness jumps, it mixes along the edge.
#ifdef FRAGMENT
float brightness(vec3 seen) { return dot(seen, vec3(0.3, 0.59, 0.11)); }

vec3 read(vec2 at) { return textureLod(_MainTex, at, 0).rgb; }

vec4 smoothAt(vec2 at) {
    vec2 pixel = 1 / vec2(textureSize(_MainTex, 0)), rising = pixel * 0.5, falling = vec2(rising.x, -rising.y);
    vec4 here = texelFetch(_MainTex, ivec2(clamp(at, 0.0, 0.99999) / pixel), 0);
    // Four places between pixels stand for all eight neighbours.
    vec3 a = read(at - falling), b = read(at + rising), c = read(at - rising), d = read(at + falling);
    float nw = brightness(a), ne = brightness(b), sw = brightness(c), se = brightness(d);
    float most = max(max(nw, ne), max(sw, se)), least = min(min(nw, ne), min(sw, se));
    vec2 along = vec2(sw + se - nw - ne, ne + se - nw - sw);
    along /= max(min(abs(along.x), abs(along.y)), 0.02) + 1e-4;
    along = clamp(along, -6, 6) * pixel;
    vec3 close = (read(at + along / 6) + read(at - along / 6)) * 0.5;
    vec3 wide = close * 0.5 + (read(at + along / 2) + read(at - along / 2)) * 0.25;
    float mixed = brightness(wide);
    vec3 smoothed = mixed < least || mixed > most ? close : wide;
    smoothed = mix(here.rgb, smoothed, step(0.04, most - least));
    // A line thinner than a pixel falls apart into specks, which have no edge to follow.
    vec3 around = (a + b + c + d) * 0.25;
    float speck = abs(brightness(smoothed - around)) / (most - least + 0.06);
    return vec4(mix(smoothed, around, 0.8 * smoothstep(0.4, 1.4, speck)), here.a);
}
#endif
