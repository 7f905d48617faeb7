// Colours, with the circle of confusion in place of the opacity.
uniform sampler2D _CocTex;

#include Picture

#pass CocColorSampling
#fragment
void main() {
    color = vec4(texture(_MainTex, uv).rgb, texture(_CocTex, uv).r);
}
