uniform vec3 _CenterUVAndIntensity;

#include Picture

#pass RadiationBlur
#fragment
void main() {
    color = streaks(_CenterUVAndIntensity.xy, _CenterUVAndIntensity.z, 12);
}
