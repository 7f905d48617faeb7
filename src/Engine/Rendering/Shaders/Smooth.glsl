// Smooths the steps of slanted edges: where brightness jumps, it mixes along the edge.
uniform sampler2D _MainTex;

float brightness(vec3 seen) { return dot(seen, vec3(0.3, 0.59, 0.11)); }

vec3 beside(float x, float y, vec2 pixel) { return texture(_MainTex, uv + vec2(x, y) * pixel).rgb; }

#pass Smooth
#fragment
void main() {
    vec2 pixel = 1 / vec2(textureSize(_MainTex, 0));
    vec4 here = texture(_MainTex, uv);
    // Four places between pixels stand for all eight neighbours.
    vec3 a = beside(-0.5, 0.5, pixel), b = beside(0.5, 0.5, pixel), c = beside(-0.5, -0.5, pixel), d = beside(0.5, -0.5, pixel);
    float nw = brightness(a), ne = brightness(b), sw = brightness(c), se = brightness(d);
    float most = max(max(nw, ne), max(sw, se)), least = min(min(nw, ne), min(sw, se));
    vec2 along = vec2(sw + se - nw - ne, ne + se - nw - sw);
    along /= max(min(abs(along.x), abs(along.y)), 0.02) + 1e-4;
    along = clamp(along, -6, 6) * pixel;
    vec3 close = (texture(_MainTex, uv + along / 6).rgb + texture(_MainTex, uv - along / 6).rgb) * 0.5;
    vec3 wide = close * 0.5 + (texture(_MainTex, uv + along / 2).rgb + texture(_MainTex, uv - along / 2).rgb) * 0.25;
    float mixed = brightness(wide);
    vec3 smoothed = mixed < least || mixed > most ? close : wide;
    smoothed = mix(here.rgb, smoothed, step(0.04, most - least));
    // A line thinner than a pixel falls apart into specks, which have no edge to follow.
    vec3 around = (a + b + c + d) * 0.25;
    float speck = abs(brightness(smoothed - around)) / (most - least + 0.06);
    color = vec4(mix(smoothed, around, 0.8 * smoothstep(0.4, 1.4, speck)), here.a);
}
