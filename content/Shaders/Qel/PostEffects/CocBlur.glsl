uniform float _MaxCoc;
uniform float _Aspect;  // height by width

#include Picture

const int samples = 24;

#pass CocBlur
#fragment
void main() {
    vec4 middle = texture(_MainTex, uv);
    float own = abs(middle.a * 2 - 1);
    vec4 sum = vec4(middle.rgb, 1);
    for (int i = 1; i <= samples; i++) {
        float reach = sqrt(float(i) / float(samples)) * own;
        vec4 seen = texture(_MainTex, uv + way(float(i) * GOLDEN) * vec2(_Aspect, 1) * reach * _MaxCoc);
        // A neighbour counts where its own circle comes this far, and a bright one more, as through a lens.
        float bright = brightness(seen.rgb);
        sum += vec4(seen.rgb, 1) * smoothstep(reach - 0.25, reach, abs(seen.a * 2 - 1)) * (1 + bright * bright);
    }
    color = vec4(sum.rgb / sum.a, middle.a);
}
