uniform float _MaxCoc;
uniform sampler2D _CocTex;
uniform sampler2D _CocColorTex;

#include Picture

float circle(ivec2 aside) {
    return abs(texture(_CocTex, uv + vec2(aside) * _Screen.zw).r * 2 - 1);
}

#pass CocDof
#fragment
void main() {
    vec4 sharp = texture(_MainTex, uv);
    // What is sharp keeps the pixels around it too, for they smooth its edge.
    float around = min(min(circle(ivec2(1, 0)), circle(ivec2(-1, 0))), min(circle(ivec2(0, 1)), circle(ivec2(0, -1))));
    float pixels = min(circle(ivec2(0)), around) * _MaxCoc * _Screen.y;
    color = vec4(mix(sharp.rgb, texture(_CocColorTex, uv).rgb, smoothstep(1.0, 3.0, pixels)), sharp.a);
}
