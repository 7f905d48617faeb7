uniform float _Size;

#include Picture

#pass ChromaticAberration
#fragment
void main() {
    vec2 split = (uv - 0.5) * _Size * 0.5;
    color = texture(_MainTex, uv);
    color.r = texture(_MainTex, uv - split).r;
    color.b = texture(_MainTex, uv + split).b;
}
