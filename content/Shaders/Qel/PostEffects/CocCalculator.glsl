// From depth to the circle of confusion: 0 is the widest before the focus, 0.5 sharp, 1 the widest behind it.
uniform float _Focal;
uniform float _LensCoeff;
uniform float _MaxCoc;  // one by the widest circle

#include Picture

#pass CocCalculator
#fragment
void main() {
    float away = metres(texture(_MainTex, uv).r);
    color = vec4(vec3(clamp((away - _Focal) / away * _LensCoeff * _MaxCoc, -1.0, 1.0) * 0.5 + 0.5), 1);
}
