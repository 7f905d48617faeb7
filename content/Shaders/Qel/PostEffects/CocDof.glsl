uniform float _MaxCoc;
uniform sampler2D _CocTex;
uniform sampler2D _CocColorTex;

#include Picture

#pass CocDof
#fragment
void main() {
    vec4 sharp = texture(_MainTex, uv);
    float pixels = abs(texture(_CocTex, uv).r * 2 - 1) * _MaxCoc * _Screen.y;
    color = vec4(mix(sharp.rgb, texture(_CocColorTex, uv).rgb, smoothstep(1.0, 3.0, pixels)), sharp.a);
}
