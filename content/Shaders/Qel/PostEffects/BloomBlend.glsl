uniform sampler2D _Tex0;
uniform sampler2D _Tex1;
uniform sampler2D _Tex2;
uniform float _ColorContrast;

#include Picture

#pass BloomBlend
#fragment
void main() {
    vec4 seen = texture(_MainTex, uv);
    vec3 light = (texture(_Tex0, uv).rgb + texture(_Tex1, uv).rgb + texture(_Tex2, uv).rgb) / 3 * _ColorContrast;
    // Light fills what is left up to white, so that bright places keep their drawing.
    color = vec4(seen.rgb + (1 - exp(-light)) * max(1 - seen.rgb, 0.0), seen.a);
}
