uniform sampler2D _SourceTexture;
uniform float _Weight;

#include Picture

#pass CrossFade
#fragment
void main() {
    color = mix(texture(_MainTex, uv), texture(_SourceTexture, uv), clamp(_Weight, 0.0, 1.0));
}
