// Smooths the steps of slanted edges: where brightness jumps, it mixes along the edge.
uniform sampler2D _MainTex;

float brightness(vec2 at) { return dot(texture(_MainTex, at).rgb, vec3(0.3, 0.59, 0.11)); }

#pass Smooth
#fragment
void main() {
    vec2 pixel = 1 / vec2(textureSize(_MainTex, 0));
    vec4 here = texture(_MainTex, uv);
    // Four places between pixels stand for all eight neighbours.
    float nw = brightness(uv + vec2(-0.5, 0.5) * pixel), ne = brightness(uv + vec2(0.5, 0.5) * pixel);
    float sw = brightness(uv + vec2(-0.5, -0.5) * pixel), se = brightness(uv + vec2(0.5, -0.5) * pixel);
    float most = max(max(nw, ne), max(sw, se)), least = min(min(nw, ne), min(sw, se));
    vec2 along = vec2(sw + se - nw - ne, ne + se - nw - sw);
    along /= max(min(abs(along.x), abs(along.y)), 0.02) + 1e-4;
    along = clamp(along, -6, 6) * pixel;
    vec3 close = (texture(_MainTex, uv + along / 6).rgb + texture(_MainTex, uv - along / 6).rgb) * 0.5;
    vec3 wide = close * 0.5 + (texture(_MainTex, uv + along / 2).rgb + texture(_MainTex, uv - along / 2).rgb) * 0.25;
    float mixed = dot(wide, vec3(0.3, 0.59, 0.11));
    vec3 smoothed = mixed < least || mixed > most ? close : wide;
    color = vec4(mix(here.rgb, smoothed, step(0.04, most - least)), here.a);
}
