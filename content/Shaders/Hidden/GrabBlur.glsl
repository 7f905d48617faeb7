// Blurs along one way.
uniform float _Weights[10];
uniform vec2 _Offsets;

#include Picture

#pass GrabBlur
#fragment
void main() {
    color = texture(_MainTex, uv) * _Weights[0];
    for (int i = 1; i < 10; i++) {
        // Offsets count pixels of the camera's picture, and this one is half as large.
        vec2 aside = _Offsets * 2 * float(i);
        color += (texture(_MainTex, uv + aside) + texture(_MainTex, uv - aside)) * _Weights[i];
    }
}
