uniform sampler2D _Tex0;
uniform sampler2D _Tex1;
uniform sampler2D _DepthTex;
uniform float _DepthRange[3];   // one behind the other, in shares of twice the far plane's distance

#include Picture

#pass DofBlend
#fragment
void main() {
    float beyond = metres(texture(_DepthTex, uv).r) / (2 * _Clip.y) - _DepthRange[0];
    vec4 seen = mix(texture(_MainTex, uv), texture(_Tex0, uv), clamp(beyond / max(_DepthRange[1], 1e-9), 0.0, 1.0));
    color = mix(seen, texture(_Tex1, uv), clamp((beyond - _DepthRange[1]) / max(_DepthRange[2], 1e-9), 0.0, 1.0));
}
